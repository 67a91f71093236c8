import { defineTexts } from '@/lib/texts'

export default defineTexts('app', {
  'response.newTitle': ['Новый отклик!', 'New offer of help!'],
  /** Follows the helper's name. */
  'response.newBody': [
    'готов помочь вам! Перейдите в заявки чтобы принять или отклонить отклик.',
    'is ready to help you! Open your requests to accept or decline the offer.',
  ],
  'response.acceptedTitle': ['Ваш отклик принят!', 'Your offer has been accepted!'],
  'response.acceptedLead': ['Водитель выбрал именно вас!', 'The driver has chosen you!'],
  'response.problem': ['Проблема: {problem}', 'Problem: {problem}'],
  'response.contactDriver': [
    'Теперь вы можете связаться с водителем в чате и договориться о помощи.',
    'You can now message the driver in the chat and arrange to help.',
  ],
  'help.foundTitle': ['Помощь найдена!', 'Help found!'],
  'help.onTheWay': ['{name} уже едет к вам!', '{name} is on the way to you!'],
  'help.contactHelper': [
    'Свяжитесь с помощником в чате чтобы уточнить детали.',
    'Message your helper in the chat to sort out the details.',
  ],
  later: ['Позже', 'Later'],
  view: ['Посмотреть', 'View'],
  goToChat: ['Перейти в чат', 'Open the chat'],
})
