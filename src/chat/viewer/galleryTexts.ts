import { defineTexts } from '@/lib/texts'

export default defineTexts('chatGallery', {
  title: ['Медиа в чате', 'Photos in this chat'],
  close: ['Закрыть галерею', 'Close the photos'],
  loading: ['Загружаем фотографии…', 'Loading the photos…'],
  failed: [
    'Не удалось загрузить фотографии. Попробуйте ещё раз.',
    'The photos could not be loaded. Try again.',
  ],
  empty: ['В этом чате пока нет фотографий.', 'There are no photos in this chat yet.'],
})
