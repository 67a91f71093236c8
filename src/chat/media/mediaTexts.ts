import { defineTexts } from '@/lib/texts'

export const seekBarTexts = defineTexts('media', {
  timeOf: ['{time} из {duration}', '{time} of {duration}'],
})

export const videoPlayerTexts = defineTexts('videoPlayer', {
  play: ['Воспроизвести видео', 'Play the video'],
  pause: ['Пауза', 'Pause'],
  retry: ['Повторить загрузку видео', 'Load the video again'],
  position: ['Позиция видео', 'Position in the video'],
  loading: ['Загружаем видео…', 'Loading video…'],
  firstFrame: ['Подготавливаем первый кадр', 'Preparing the first frame'],
  loadError: ['Ошибка загрузки', 'Loading failed'],
  onlySound: ['Только звук', 'Audio only'],
  download: ['Скачать видео', 'Download the video'],
  fullscreenLabel: ['Полноэкранное видео из чата', 'Full-screen video from the chat'],
  enterFullscreen: ['Открыть на весь экран', 'Enter full screen'],
  exitFullscreen: ['Выйти из полноэкранного режима', 'Exit full screen'],
})

export const voicePlayerTexts = defineTexts('voicePlayer', {
  play: ['Воспроизвести аудио', 'Play the voice message'],
  pause: ['Пауза', 'Pause'],
  retry: ['Повторить загрузку аудио', 'Load the voice message again'],
  position: ['Позиция голосового сообщения', 'Position in the voice message'],
  speed: ['Скорость: {rate}×', 'Speed: {rate}×'],
})
