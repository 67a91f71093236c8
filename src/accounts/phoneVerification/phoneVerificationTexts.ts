import { defineTexts } from '@/lib/texts'

export default defineTexts('phoneVerification', {
  title: ['Подтвердите номер телефона', 'Confirm your phone number'],
  body: [
    'Откройте нашего бота в Telegram и нажмите «Подтвердить номер». В Telegram должен быть тот же номер: {phone}',
    'Open our bot in Telegram and press “Confirm the number”. Telegram must know you by the same number: {phone}',
  ],
  openBot: ['Открыть @{bot}', 'Open @{bot}'],
  starting: ['Готовим ссылку…', 'Preparing the link…'],
  newLink: ['Получить новую ссылку', 'Get a new link'],
  waiting: ['Ждём вашего подтверждения в Telegram…', 'Waiting for your confirmation in Telegram…'],
  done: ['Телефон подтверждён', 'Your phone number is confirmed'],
  expired: ['Ссылка истекла.', 'The link has expired.'],
  error: [
    'Не удалось подтвердить телефон. Повторите попытку позже.',
    'The phone number could not be confirmed. Please try again later.',
  ],
})
