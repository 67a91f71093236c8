import { defineTexts } from '@/lib/texts'

export default defineTexts('chat', {
  message: ['Сообщение', 'Message'],
  send: ['Отправить сообщение', 'Send the message'],
  'actions.cancelReply': ['Отменить ответ', 'Cancel the reply'],
  'attachment.attachFile': ['Прикрепить файл', 'Attach a file'],
  'preview.photo': ['📷 Фото', '📷 Photo'],
  'preview.video': ['🎬 Видео', '🎬 Video'],
  'preview.voice': ['🎤 Голосовое', '🎤 Voice message'],

  'emoji.open': ['Открыть эмодзи', 'Choose an emoji'],
  'emoji.title': ['Эмодзи', 'Emoji'],
  'quickPhrases.title': ['Быстрые фразы', 'Quick phrases'],
  'quickPhrases.recent': ['Недавние', 'Recent'],
  'quickPhrases.all': ['Все', 'All'],
})

export const phraseTexts = defineTexts('quickPhrases', {
  noStart: ['Машина не заводится', 'My car won’t start'],
  battery: ['Сел аккумулятор, нужен прикурить', 'My battery is flat, I need a jump start'],
  fuel: ['Закончился бензин', 'I have run out of petrol'],
  tire: ['Пробило колесо, нужна запаска', 'I have a flat tyre and need a spare'],
  towing: ['Нужен буксир', 'I need a tow'],
  frozen: ['Машина замёрзла, не открывается', 'My car is frozen and won’t open'],
  keys: ['Ключи остались в машине', 'My keys are locked in the car'],
  fiveMinutes: ['Буду через 5 минут', 'I’ll be there in 5 minutes'],
  fifteenMinutes: ['Буду через 10-15 минут', 'I’ll be there in 10 to 15 minutes'],
  onMyWay: ['Уже еду к вам!', 'I’m on my way to you!'],
  arrived: ['Я на месте, где вы?', 'I’m here, where are you?'],
  thanks: ['Спасибо за помощь!', 'Thank you for your help!'],
})
