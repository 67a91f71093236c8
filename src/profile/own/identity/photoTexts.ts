import { defineTexts } from '@/lib/texts'

/** What is said of one's own photos. */
export default defineTexts('profile.photo', {
  notImage: ['Выберите файл изображения', 'Choose an image file'],
  notImageTitle: ['Неподходящий файл', 'Unsupported file'],
  tooLarge: ['Максимальный размер — 5 МБ', 'The maximum size is 5 MB'],
  tooLargeTitle: ['Файл слишком большой', 'The file is too large'],
  'avatar.saved': ['Аватар обновлён', 'Your photo has been changed'],
  'avatar.savedNot': ['Не удалось загрузить аватар', 'Your photo could not be uploaded'],
  'avatar.removed': ['Аватар удалён', 'Your photo has been removed'],
  'avatar.removedNot': ['Не удалось удалить аватар', 'Your photo could not be removed'],
  'car.saved': ['Фото автомобиля обновлено', 'The photo of your car has been changed'],
  'car.savedNot': ['Не удалось загрузить фото автомобиля', 'The photo of your car could not be uploaded'],
  'car.removed': ['Фото автомобиля удалено', 'The photo of your car has been removed'],
  'car.removedNot': ['Не удалось удалить фото автомобиля', 'The photo of your car could not be removed'],
  'licence.saved': ['Обычно проверка занимает до 24 часов', 'Checking it usually takes up to 24 hours'],
  'licence.sent': ['✅ Документ отправлен', '✅ The document has been sent'],
  'licence.savedNot': ['Не удалось загрузить документ', 'The document could not be uploaded'],
  'licence.notSent': ['Ошибка загрузки', 'Upload failed'],
  'licence.removed': ['Фото удалено', 'The photo has been removed'],
  'licence.removedNot': ['Не удалось удалить фото', 'The photo could not be removed'],
})
