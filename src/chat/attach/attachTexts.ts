import { defineTexts } from '@/lib/texts'

/** What people attach to a message, and why something can't be. */
export default defineTexts('attach', {
  title: ['Добавить вложение', 'Add to the message'],
  cancel: ['Отмена', 'Cancel'],
  camera: ['Камера', 'Camera'],
  gallery: ['Галерея', 'Gallery'],
  myLocation: ['Моя гео', 'My location'],
  recordVideo: ['Снять видео', 'Record a video'],
  videoFromGallery: ['Видео из галереи', 'Video from the gallery'],
  document: ['Документ', 'Document'],
  quickPhrases: ['Быстрые фразы', 'Quick phrases'],

  selected: ['Выбранное изображение: {name}', 'Chosen picture: {name}'],
  photo: ['Фото', 'Photo'],
  video: ['Видео', 'Video'],
  removeSelected: ['Удалить выбранное вложение', 'Remove the attachment'],
  preparing: ['Готовим вложение', 'Preparing the attachment'],
  waiting: ['Продолжим, когда появится связь', 'Goes on once you are online'],

  'unfit.type': ['Неподходящий файл', 'This file does not fit'],
  'unfit.size': ['Файл слишком большой', 'The file is too large'],
  'image.types': ['Поддерживаются JPEG, PNG, WebP, GIF', 'JPEG, PNG, WebP and GIF can be sent'],
  'image.size': ['Максимальный размер изображения — 10 МБ', 'A picture may have 10 MB at most'],
  'document.types': [
    'Поддерживаются PDF, Word, Excel, TXT, ZIP, RAR',
    'PDF, Word, Excel, TXT, ZIP and RAR can be sent',
  ],
  'document.size': ['Максимальный размер документа — 25 МБ', 'A document may have 25 MB at most'],
  'video.types': ['Поддерживаются MP4, WebM, MOV и подобные', 'MP4, WebM, MOV and the like can be sent'],
  'video.length': ['Максимум 5 минут. Ваше видео: {length}', 'Five minutes at most. Yours has {length}'],
  'video.tooLong': ['Видео слишком длинное', 'The video is too long'],
  'video.notReady': ['Не удалось подготовить видео', 'The video could not be prepared'],
  'video.failed': ['Не удалось обработать видео', 'The video could not be processed'],
  attachment: ['Вложение', 'Attachment'],
  refused: ['Не удалось отправить вложение', 'The attachment could not be sent'],
  error: ['Ошибка', 'Error'],

  'location.searching': ['Определяем, где вы', 'Finding out where you are'],
  'location.sending': ['Отправляем геолокацию', 'Sending your location'],
  'location.stop': ['Не отправлять геолокацию', 'Do not send the location'],
  'location.title': ['Геолокация', 'Location'],
  'location.failed': ['Не удалось поделиться геолокацией', 'Your location could not be shared'],
})
