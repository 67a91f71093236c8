import { defineTexts } from '@/lib/texts'

/** The dialogs for what people sign in with, and what they are called. */
export default defineTexts('profile', {
  'edit.title': ['Редактировать профиль', 'Edit your profile'],
  'edit.close': ['Закрыть редактирование профиля', 'Close the profile editor'],
  'edit.nameLabel': ['Полное имя', 'Full name'],
  'edit.namePlaceholder': ['Введите ваше имя', 'Enter your name'],
  'edit.phoneNote': [
    'Новый номер нужно подтвердить через Telegram',
    'A new number has to be confirmed with Telegram',
  ],
  phone: ['Телефон', 'Phone number'],
  'edit.saved': ['Профиль обновлён', 'Your profile has been saved'],
  'edit.phoneChanged': ['Номер изменён', 'Number changed'],

  'email.changeTitle': ['Изменить email', 'Change your email'],
  'email.correctTitle': ['Исправить email', 'Correct your email'],
  'email.closeChange': ['Закрыть смену email', 'Close the email form'],
  'email.changeHint': [
    'Текущий адрес останется адресом входа, пока вы не подтвердите новый по ссылке из письма. После подтверждения потребуется войти снова.',
    'Keep signing in with your current address until you confirm the new one with the link we email you. You’ll then need to sign in again.',
  ],
  'email.newLabel': ['Новый email', 'New email'],
  'email.newPlaceholder': ['Введите новый адрес почты', 'Enter the new address'],
  'email.sendChange': ['Отправить ссылку', 'Send the link'],
  'email.sendingChange': ['Отправляем...', 'Sending…'],
  'email.changeSent': [
    'Проверьте новый почтовый ящик и перейдите по ссылке',
    'Check your new inbox and follow the link',
  ],
  'email.changeSentTitle': ['Ссылка отправлена', 'The link has been sent'],

  'password.title': ['Сменить пароль', 'Change your password'],
  'password.close': ['Закрыть смену пароля', 'Close the password form'],
  'password.currentLabel': ['Текущий пароль', 'Current password'],
  'password.currentPlaceholder': ['Введите текущий пароль', 'Enter your current password'],
  'password.newLabel': ['Новый пароль', 'New password'],
  'password.repeatLabel': ['Подтвердите новый пароль', 'Repeat the new password'],
  'password.repeatPlaceholder': ['Повторите новый пароль', 'Enter the new password again'],
  'password.submit': ['Изменить пароль', 'Change password'],
  'password.changed': ['Пароль изменён', 'The password has been changed'],
})
