import { defineTexts } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import { useToast } from '@/shell/toasts/useToast'

/** What has become of the own microphone and camera, and what still works. */
export const mediaTexts = defineTexts('callMedia', {
  camera: ['Камера', 'Camera'],
  'camera.failed': ['Не удалось включить камеру', 'The camera could not be turned on'],
  'camera.denied': [
    'Разрешите Kivrel доступ к камере. Говорить можно, но собеседник вас не увидит.',
    'Allow Kivrel to use your camera. You can talk, but the other person won’t see you.',
  ],
  'camera.missing': [
    'Камера не найдена. Говорить можно, но собеседник вас не увидит.',
    'No camera was found. You can talk, but the other person won’t see you.',
  ],
  'camera.taken': [
    'Камера занята другой программой. Говорить можно, но собеседник вас не увидит.',
    'Another app is using your camera. You can talk, but the other person won’t see you.',
  ],
  'camera.lost': [
    'Камера отключилась. Говорить можно, но собеседник вас не видит.',
    'Your camera has disconnected. You can talk, but the other person can’t see you.',
  ],
  microphone: ['Микрофон', 'Microphone'],
  'microphone.lost': [
    'Микрофон отключился: собеседник вас не слышит. Подключите его снова или выключите и включите кнопкой.',
    'Your microphone has disconnected, and the other person can’t hear you. Reconnect it, or turn it off and on again with the button.',
  ],
  'microphone.other': [
    'Микрофон отключился. Теперь вас слышно через другой.',
    'Your microphone has disconnected. You are now using another one.',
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
