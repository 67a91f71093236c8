import { defineTexts } from '@/lib/texts'

export default defineTexts('chat', {
  loadError: ['Не удалось загрузить заявку', 'The request could not be loaded'],
  waiting: ['Помощник выбран', 'A helper has been chosen'],
  onTheWay: ['Помощник в пути', 'The helper is on the way'],
  arrived: ['Помощник на месте', 'The helper is there'],
  done: ['Помощь отмечена выполненной', 'The help is marked as done'],
  over: ['Заявка завершена', 'The request is completed'],
  other: ['Заявка', 'Request'],
  draft: ['Подготовленное сообщение', 'Prepared message'],
  notReady: [
    'Переписку мы ещё строим. Пока следите за заявкой в списке.',
    'We are still building the conversation. For now, follow the request in your list.',
  ],
  call: ['Позвонить', 'Call'],
})
