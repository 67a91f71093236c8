import { defineTexts } from '@/lib/texts'

const aFewSeconds = ['Обычно это занимает несколько секунд', 'This usually takes a few seconds'] as const

const t = defineTexts('videoPlaceholder', {
  cameraOff: ['Ваша камера выключена', 'Your camera is off'],
  'cameraOff.detail': [
    'Включите её кнопкой камеры, когда будете готовы',
    'Turn it on with the camera button when you are ready',
  ],
  reconnecting: ['Восстанавливаем видео…', 'Restoring the video…'],
  'reconnecting.detail': ['Звонок не прерываем', 'The call is still on'],
  ringing: ['Вызываем собеседника…', 'Calling…'],
  'ringing.detail': ['Видео появится после ответа', 'You’ll see the video when they answer'],
  awaited: ['Ждём видео собеседника…', 'Waiting for their video…'],
  'awaited.detail': ['Связь уже установлена', 'You are already connected'],
  otherOff: ['Камера собеседника выключена', 'Their camera is off'],
  'otherOff.detail': ['Вы слышите друг друга, как и раньше', 'You can still hear each other'],
  starting: ['Включаем вашу камеру…', 'Turning your camera on…'],
  'starting.detail': aFewSeconds,
  connecting: ['Соединяем видеозвонок…', 'Connecting the video call…'],
  'connecting.detail': aFewSeconds,
})

interface VideoState {
  callStatus?: string
  isLocal?: boolean
  cameraOff?: boolean
  remoteVideoAvailable?: boolean
  /** Nothing is to be waited for. */
  isRemoteCameraOff?: boolean
}

/** What is said in place of a call's picture. A camera that is off doesn't look like one that still loads. */
export function describeVideoPlaceholder(video: VideoState = {}) {
  const reason = reasonFor(video)
  const isOff = reason === 'cameraOff' || reason === 'otherOff'
  return { label: t(reason), detail: t(`${reason}.detail`), isOff }
}

function reasonFor({ callStatus = 'connecting', isLocal, cameraOff, ...remote }: VideoState) {
  if (isLocal && cameraOff) return 'cameraOff'
  if (callStatus === 'reconnecting' || callStatus === 'ringing') return callStatus
  if (isLocal) return 'starting'
  if (callStatus !== 'connected' || remote.remoteVideoAvailable) return 'connecting'
  return remote.isRemoteCameraOff ? 'otherOff' : 'awaited'
}
