import { defineTexts } from '@/lib/texts'

/** Who the person is to others, and how far that is verified. */
export default defineTexts('profile', {
  changeAvatar: ['Изменить аватар', 'Change your photo'],
  removeAvatar: ['Удалить аватар', 'Remove your photo'],
  'badge.verified': ['Верифицирован', 'Verified'],
  'badge.topHelper': ['Топ-помощник', 'Top helper'],
  'stat.rating': ['Рейтинг', 'Rating'],
  'stat.completed': ['Выполнено', 'Completed'],
  'stat.total': ['Всего', 'In total'],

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
