import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.telegram', {
  confirm: ['Подтвердить через Telegram', 'Confirm with Telegram'],
  enterPhone: ['Указать номер', 'Enter your number'],
  changePhone: ['Изменить номер', 'Change number'],
  link: ['Привязать Telegram', 'Link Telegram'],
  linkHint: [
    'Уведомления и обращения за помощью через бота',
    'Get notifications and ask for help through the bot',
  ],
  opening: ['Открываем Telegram...', 'Opening Telegram…'],
  confirming: ['Подтверждаем номер', 'Confirming your number'],
  linking: ['Привязываем Telegram к номеру', 'Linking Telegram to your number'],
  step1: ['Откройте Telegram', 'Open Telegram'],
  step2: ['Нажмите «Подтвердить номер» в боте', 'Press “Confirm the number” in the bot'],
  openBot: ['Открыть @{bot}', 'Open @{bot}'],
  startAnew: ['Начать заново', 'Start again'],
  checkStatus: ['Проверить статус', 'Check status'],
  checkingStatus: ['Проверяем…', 'Checking…'],
  expiresIn: ['Ссылка действует {minutes} мин.', 'The link is valid for {minutes} min.'],
  latestLinkOnly: [
    'Используйте только последнюю ссылку. Новая попытка заменяет старую сессию; номер контакта Telegram должен совпадать с номером в профиле.',
    'Use only the latest link: each new attempt replaces the last one. Your Telegram number must match the number in your profile.',
  ],
  waiting: [
    'Откройте бота и нажмите «Подтвердить номер телефона».',
    'Open the bot and press “Confirm the phone number”.',
  ],
  waitingTitle: ['⏳ Ожидаем подтверждения', '⏳ Waiting for your confirmation'],
  successBody: ['Телефон подтверждён', 'Your phone number is confirmed'],
  successTitle: ['✅ Готово', '✅ Done'],
  errorTitle: ['Подтверждение телефона', 'Phone number confirmation'],
  errorIncomplete: [
    'Telegram привязан, но телефон ещё не подтверждён. Начните подтверждение заново.',
    'Telegram is linked, but the phone number isn’t confirmed yet. Please start again.',
  ],
  errorExpired: [
    'Ссылка истекла. Начните подтверждение заново и используйте новую ссылку.',
    'The link has expired. Start again and use the new link.',
  ],
  dialogTitle: ['Подтвердите номер телефона', 'Confirm your phone number'],
})
