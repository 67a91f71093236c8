import { defineTexts } from '@/lib/texts'

/** What people attach to a message, and why something can't be. */
export default defineTexts('attach', {
  title: ['Добавить вложение', 'Add an attachment'],
  cancel: ['Отмена', 'Cancel'],
  camera: ['Камера', 'Camera'],
  gallery: ['Галерея', 'Gallery'],
  myLocation: ['Моя гео', 'My location'],
  recordVideo: ['Снять видео', 'Record a video'],
  videoFromGallery: ['Видео из галереи', 'Choose a video'],
  document: ['Документ', 'Document'],
  quickPhrases: ['Быстрые фразы', 'Quick phrases'],

  selected: ['Выбранное изображение: {name}', 'Selected picture: {name}'],
  photo: ['Фото', 'Photo'],
  video: ['Видео', 'Video'],
  removeSelected: ['Удалить выбранное вложение', 'Remove the attachment'],
  preparing: ['Готовим вложение', 'Preparing the attachment'],
  waiting: ['Продолжим, когда появится связь', 'Will continue when you’re back online'],

  'unfit.type': ['Неподходящий файл', 'Unsupported file'],
  'unfit.size': ['Файл слишком большой', 'The file is too large'],
  'image.types': ['Поддерживаются JPEG, PNG, WebP, GIF', 'You can send JPEG, PNG, WebP and GIF files'],
  'image.size': ['Максимальный размер изображения — 10 МБ', 'Pictures can be up to 10 MB'],
  'document.types': [
    'Поддерживаются PDF, Word, Excel, TXT, ZIP, RAR',
    'You can send PDF, Word, Excel, TXT, ZIP and RAR files',
  ],
  'document.size': ['Максимальный размер документа — 25 МБ', 'Documents can be up to 25 MB'],
  'video.types': [
    'Поддерживаются MP4, WebM, MOV и подобные',
    'You can send MP4, WebM, MOV and similar files',
  ],
  'video.length': [
    'Максимум 5 минут. Ваше видео: {length}',
    'Videos can be up to 5 minutes long. Yours is {length}',
  ],
  'video.tooLong': ['Видео слишком длинное', 'The video is too long'],
  'video.notReady': ['Не удалось подготовить видео', 'The video could not be prepared'],
  'video.failed': ['Не удалось обработать видео', 'The video could not be processed'],
  attachment: ['Вложение', 'Attachment'],
  refused: ['Не удалось отправить вложение', 'The attachment could not be sent'],
  error: ['Ошибка', 'Error'],

  'location.searching': ['Определяем, где вы', 'Finding your location'],
  'location.sending': ['Отправляем геолокацию', 'Sending your location'],
  'location.stop': ['Не отправлять геолокацию', 'Don’t send my location'],
  'location.title': ['Геолокация', 'Location'],
  'location.failed': ['Не удалось поделиться геолокацией', 'Your location could not be shared'],
})
