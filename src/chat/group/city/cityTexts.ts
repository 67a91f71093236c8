import { defineTexts } from '@/lib/texts'

export default defineTexts('cityChat', {
  title: ['Городские чаты', 'City chats'],
  myChats: ['Мои чаты', 'My chats'],
  myChatsLoadErrorTitle: ['Не удалось загрузить ваши чаты', 'Your chats could not be loaded'],
  myChatsLoadError: ['Проверьте соединение и повторите попытку.', 'Check your connection and try again.'],
  myChatsContractError: [
    'Сервер вернул неполные данные чатов. Повторите попытку позже.',
    'The service sent incomplete chat data. Try again later.',
  ],
  notInAnyChat: ['Вы еще не в чатах', 'You haven’t joined any chats yet'],
  pickCityBelow: ['Выберите город ниже', 'Choose a city below'],

  join: ['Присоединиться', 'Join'],
  loginToJoin: [
    'Для присоединения к чатам необходимо войти в систему',
    'You have to be signed in to join a chat',
  ],
  joined: ['Вы в этом чате', 'You are in this chat'],
  searchCity: ['Поиск города...', 'Search for a city…'],
  citiesLoadError: ['Не удалось загрузить города', 'The cities could not be loaded'],
  citiesLoadErrorBody: ['Проверьте соединение и повторите попытку.', 'Check your connection and try again.'],
  citiesContractError: [
    'Сервер вернул неполный список городов. Повторите попытку позже.',
    'The service sent an incomplete list of cities. Try again later.',
  ],
  errorTitle: ['Городской чат', 'City chat'],
  joinError: [
    'Не удалось присоединиться к чату. Проверьте соединение и повторите.',
    'Joining the chat failed. Check your connection and try again.',
  ],
  joinContractError: [
    'Сервер не подтвердил присоединение к выбранному городу.',
    'The service did not confirm that you have joined this city’s chat.',
  ],

  pickChat: ['Выберите чат', 'Choose a chat'],
  pickChatHint: [
    'Присоединитесь к чату своего города или выберите из списка',
    'Join the chat of your city, or choose one from the list',
  ],

  leave: ['Покинуть', 'Leave'],
  leaving: ['Выходим из чата', 'Leaving the chat'],
  leavingBody: [
    'Активная отправка остановлена до результата выхода.',
    'Sending is paused until we know whether you have left.',
  ],
  'leaveDialog.eyebrow': ['Городской чат', 'City chat'],
  'leaveDialog.title': ['Покинуть чат?', 'Leave the chat?'],
  'leaveDialog.description': [
    'Вы покинете чат «{city}». Неотправленные сообщения и активные загрузки будут отменены. Позже к чату можно присоединиться снова.',
    'You will leave the chat “{city}”. Unsent messages and uploads in progress will be cancelled. You can join the chat again later.',
  ],
  'leaveDialog.confirm': ['Покинуть', 'Leave'],
  'leaveDialog.pending': ['Выходим…', 'Leaving…'],
  'leaveDialog.failed': [
    'Не удалось покинуть чат. Проверьте соединение и повторите.',
    'Leaving the chat failed. Check your connection and try again.',
  ],
})
