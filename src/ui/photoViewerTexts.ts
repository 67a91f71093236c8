import { defineTexts } from '@/lib/texts'

export default defineTexts('imageViewer', {
  back: ['Вернуться', 'Go back'],
  close: ['Закрыть полноэкранную фотографию', 'Close the full-screen photo'],
  loading: ['Загрузка фотографии…', 'Loading the photo…'],
  loadFailed: [
    'Не удалось загрузить фотографию. Проверьте соединение и попробуйте открыть её ещё раз.',
    'The photo could not be loaded. Check your connection and open it again.',
  ],
  zoomIn: ['Увеличить фотографию', 'Zoom in'],
  zoomOut: ['Уменьшить фотографию', 'Zoom out'],
  resetZoom: ['Сбросить масштаб', 'Reset zoom'],
  previous: ['Предыдущая фотография', 'Previous photo'],
  next: ['Следующая фотография', 'Next photo'],
})
