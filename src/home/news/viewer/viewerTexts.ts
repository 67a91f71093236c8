import { defineTexts } from '@/lib/texts'

export default defineTexts('articleViewer', {
  close: ['Закрыть публикацию', 'Close the article'],
  source: ['Источник', 'Source'],
  openPoll: ['Открыть опрос в Telegram', 'Open the poll in Telegram'],
  openVkPoll: ['Открыть опрос во ВКонтакте', 'Open the poll on VK'],

  articlePhoto: ['{title}, фотография {index}', '{title}, photo {index}'],
  openNumbered: ['Открыть фотографию {index}', 'Show photo {index}'],
  openFullscreenNumbered: ['Открыть фотографию {index} во весь экран', 'Open photo {index} full screen'],
  enlarge: ['Увеличить', 'Enlarge'],

  photoCounter: ['Фотография {index} из {total}', 'Photo {index} of {total}'],
  pinchHint: [
    'Сведите пальцы для масштаба · двигайте увеличенное фото',
    'Pinch to zoom · drag the enlarged photo',
  ],

  videoNumbered: ['Видео {index}', 'Video {index}'],
  videoFailed: ['Видео не загрузилось. Повторить', 'The video didn’t load. Try again'],
  fullscreen: ['Во весь экран', 'Full screen'],
  openVideoFullscreen: [
    'Открыть видео во весь экран в альбомной ориентации',
    'Open the video full screen in landscape',
  ],
  newsFullscreen: ['Полноэкранное видео новости', 'Full-screen video of the article'],
  closeVideo: ['Закрыть полноэкранное видео', 'Close the full-screen video'],
})
