import { defineTexts } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import { useToast } from '@/shell/toasts/useToast'

/** What has become of the own microphone and camera, and what still works. */
export const mediaTexts = defineTexts('callMedia', {
  camera: ['Камера', 'Camera'],
  'camera.failed': ['Не удалось включить камеру', 'The camera could not be turned on'],
  'camera.denied': [
    'Разрешите Kivrel доступ к камере. Говорить можно, но собеседник вас не увидит.',
    'Allow Kivrel to use your camera. You can talk, but you won’t be seen.',
  ],
  'camera.missing': [
    'Камера не найдена. Говорить можно, но собеседник вас не увидит.',
    'No camera was found. You can talk, but you won’t be seen.',
  ],
  'camera.taken': [
    'Камера занята другой программой. Говорить можно, но собеседник вас не увидит.',
    'Another program is using your camera. You can talk, but you won’t be seen.',
  ],
  'camera.lost': [
    'Камера отключилась. Говорить можно, но собеседник вас не видит.',
    'Your camera has gone. You can talk, but you aren’t seen.',
  ],
  microphone: ['Микрофон', 'Microphone'],
  'microphone.lost': [
    'Микрофон отключился: собеседник вас не слышит. Подключите его снова или выключите и включите кнопкой.',
    'Your microphone has gone, and you aren’t heard. Connect it again, or turn it off and on with the key.',
  ],
  'microphone.other': [
    'Микрофон отключился. Теперь вас слышно через другой.',
    'Your microphone has gone. You are heard through another one now.',
  ],
})

const BY_NAME: Record<string, Parameters<typeof mediaTexts>[0]> = {
  NotAllowedError: 'camera.denied',
  NotFoundError: 'camera.missing',
  NotReadableError: 'camera.taken',
  AbortError: 'camera.taken',
}

/** The call goes on without the own picture. */
export function tellWhyUnseen(failure: unknown) {
  const reason = BY_NAME[String(asRecord(failure).name)] ?? 'camera.failed'
  useToast().answer('error', mediaTexts(reason), mediaTexts('camera'))
}

export const tellCameraLost = () => useToast().error(mediaTexts('camera.lost'), mediaTexts('camera'))
export const tellOtherMicrophone = () =>
  useToast().info(mediaTexts('microphone.other'), mediaTexts('microphone'))
