import { defineTexts } from '@/lib/texts'

export default defineTexts('chat', {
  heading: ['Переписка', 'Conversation'],
  loadError: ['Не удалось загрузить заявку', 'The request could not be loaded'],
  over: ['Заявка завершена', 'Request completed'],
  draft: ['Подготовленное сообщение', 'Prepared message'],
  notReady: [
    'Переписку мы ещё строим. Пока следите за заявкой в списке.',
    'We are still building the conversation. For now, follow the request in your list.',
  ],
})
