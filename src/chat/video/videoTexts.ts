import { defineTexts } from '@/lib/texts'

export default defineTexts('videoRecorder', {
  title: ['Запись видео для сообщения', 'Record a video for the message'],
  close: ['Закрыть камеру', 'Close the camera'],
  flashOn: ['Включить вспышку', 'Turn the flash on'],
  flashOff: ['Выключить вспышку', 'Turn the flash off'],
  fromGallery: ['Выбрать видео из галереи', 'Choose a video from the gallery'],
  start: ['Начать запись видео', 'Start recording'],
  stop: ['Остановить запись видео', 'Stop recording'],
  switchCamera: ['Переключить камеру', 'Switch camera'],
  retake: ['Переснять', 'Retake'],
  attach: ['Добавить в сообщение', 'Add to the message'],
  attaching: ['Добавляем...', 'Adding…'],
  noAccess: ['Нет доступа к камере', 'No access to the camera'],
  grantAccessHint: [
    'Разрешите доступ к камере в настройках браузера',
    'Allow camera access in your browser settings',
  ],
  retry: ['Повторить', 'Try again'],
  loading: ['Загрузка камеры...', 'Starting the camera…'],
  tooLong: ['Видео слишком длинное', 'The video is too long'],
  most: ['Максимум {minutes} минут', '{minutes} minutes at most'],
  notRecorded: ['Не удалось начать запись', 'The recording could not be started'],
  unreadable: ['Не удалось открыть выбранное видео', 'The selected video could not be opened'],
  video: ['Видео', 'Video'],
  preview: ['Снятое видео', 'The recorded video'],
})
