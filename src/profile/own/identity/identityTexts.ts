import { defineTexts } from '@/lib/texts'

/** Who the person is to others, and how far that is verified. */
export default defineTexts('profile', {
  changeAvatar: ['Изменить аватар', 'Change your photo'],
  removeAvatar: ['Удалить аватар', 'Remove your photo'],
  'badge.verified': ['Верифицирован', 'Verified'],
  'badge.topHelper': ['Топ-помощник', 'Top helper'],
  'stat.rating': ['Рейтинг', 'Rating'],
  'stat.completed': ['Выполнено', 'Completed'],
  'stat.total': ['Всего', 'Total'],

  'verification.title': ['Верификация', 'Verification'],
  phoneNumber: ['Номер телефона', 'Phone number'],
  statusPending: ['не подтверждён', 'not confirmed'],
  noPhone: ['Не указан', 'Not given'],
  'verify.done': ['Подтверждён', 'Confirmed'],
  'verify.action': ['Подтвердить', 'Confirm'],
  'telegram.linked': ['Telegram привязан', 'Telegram is linked'],
  email: ['Email', 'Email'],
  'email.statusVerified': ['Подтверждён', 'Confirmed'],
  'email.pending': ['Ожидает подтверждения:', 'Waiting for confirmation:'],
  'email.confirm': ['Подтвердить email', 'Confirm your email'],
  sending: ['Отправка...', 'Sending…'],
  'email.linkSent': ['✅ Ссылка отправлена!', '✅ The link has been sent!'],
  'email.change': ['Изменить email', 'Change your email'],
  'email.correct': ['Исправить email', 'Correct your email'],
  'email.changePending': ['Изменить запрос', 'Change the request'],
  'email.alreadyVerified': ['Ваш email уже подтверждён', 'Your email is already confirmed'],
  'email.resendFailed': [
    'Не удалось отправить ссылку, попробуйте позже',
    'The link could not be sent, please try again later',
  ],
  'license.title': ['Водительское удостоверение', 'Driving licence'],
  'license.hint': [
    'Загрузите чёткое фото ВУ (оба разворота на одном фото)',
    'Upload a clear photo of your licence (both sides in one photo)',
  ],
  'license.checked': ['Проверено', 'Checked'],
  'license.pending': ['На проверке', 'Being checked'],
  'license.upload': ['Загрузить', 'Upload'],
})

/** What is said of one's own photos. */
export const photoTexts = defineTexts('profile.photo', {
  notImage: ['Выберите файл изображения', 'Choose an image file'],
  notImageTitle: ['Неподходящий файл', 'Unsupported file'],
  unreadable: [
    'Этот формат не поддерживается. Выберите JPEG, PNG или WebP',
    'This format isn’t supported. Choose JPEG, PNG or WebP',
  ],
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
