import { defineTexts } from '@/lib/texts'

export default defineTexts('requestNotification', {
  title: ['Рядом нужна помощь', 'Somebody nearby needs help'],
  requesterFallback: ['Водитель', 'Driver'],
  time: ['Осталось времени', 'Time left'],
  secondsShort: ['с', 's'],
  reject: ['Отклонить', 'Decline'],
  accept: ['Принять', 'Accept'],
  accepting: ['Отправляем…', 'Sending…'],
  kilometersAway: ['км', 'km'],
  nearby: ['Рядом', 'Nearby'],

  'response.sentTitle': ['✅ Отклик отправлен', '✅ Offer sent'],
  'response.sentBody': [
    'Ожидайте ответа от автора заявки',
    'Wait for a reply from the person who asked for help',
  ],
  'response.sendErrorTitle': ['Ошибка', 'Error'],
  'response.sendErrorBody': ['Не удалось отправить отклик', 'Your offer could not be sent'],
})
