import { defineTexts } from '@/lib/texts'

export default defineTexts('myChats', {
  categories: ['Категории чатов', 'Chat categories'],
  'tab.direct': ['Личные', 'Direct'],
  'tab.request': ['Заявки', 'Requests'],
  'tab.city': ['Города', 'Cities'],

  searchPlaceholder: ['Поиск по чатам...', 'Search chats…'],
  globalChat: ['Общий чат', 'General chat'],
  allUsers: ['Все пользователи', 'Everybody'],
  cities: ['Города', 'Cities'],
  byCities: ['Чаты по городам', 'Chats by city'],
  invited: ['Вас приглашают помочь', 'You are invited to help'],

  partialLoadTitle: ['Не все чаты обновлены', 'Not all chats are up to date'],
  partialLoadError: [
    'Не удалось обновить разделов: {count}. {reason}',
    'Sections that could not be updated: {count}. {reason}',
  ],
  loadError: ['Не удалось загрузить чаты', 'The chats could not be loaded'],
  nothingFound: ['Ничего не найдено', 'Nothing found'],
  'empty.search': ['Попробуйте изменить поисковый запрос', 'Try different words'],
  empty: ['Пока нет чатов', 'No chats yet'],
  'empty.direct': [
    'Здесь будут личные чаты с друзьями. Добавьте друзей через профиль.',
    'Your direct chats with friends will appear here. Add friends in your profile.',
  ],
  'empty.request': [
    'Чаты появятся, когда вы создадите заявку или откликнетесь на заявку другого пользователя',
    'Chats appear here when you ask for help or offer it to somebody',
  ],
  'empty.waiting': [
    'Чат с помощником появится, как только вы его выберете',
    'The chat with your helper appears here as soon as you have chosen one',
  ],
  'empty.city': [
    'Присоединяйтесь к чатам своего города и общайтесь с водителями.',
    'Join the chat of your city and talk to other drivers.',
  ],
  findFriends: ['Найти друзей', 'Find friends'],
  createRequest: ['Создать заявку', 'Ask for help'],
  cityChats: ['Городские чаты', 'City chats'],

  showArchive: ['Архив ({count})', 'Archive ({count})'],
  hideArchive: ['Скрыть архив', 'Hide the archive'],

  openChat: ['Открыть чат: {name}', 'Open the chat: {name}'],
  city: ['Город', 'City'],
  verified: ['Проверенный', 'Verified'],
  pinned: ['Закреплён', 'Pinned'],

  moreActions: ['Действия с чатом: {name}', 'Actions for the chat: {name}'],
  pin: ['Закрепить', 'Pin'],
  unpin: ['Открепить', 'Unpin'],
  enable: ['Включить', 'Unmute'],
  disable: ['Выключить', 'Mute'],
  profile: ['Профиль', 'Profile'],
  delete: ['Удалить', 'Delete'],
  errorTitle: ['Ошибка', 'Error'],

  'deleteDialog.eyebrow': ['Управление чатом', 'This chat'],
  'deleteDialog.title': ['Удалить чат?', 'Delete the chat?'],
  'deleteDialog.close': ['Закрыть окно', 'Close the window'],
  'deleteDialog.body': [
    'Удалить чат с {name} из вашего списка? История останется у собеседника и появится снова при новом сообщении.',
    'Delete the chat with {name} from your list? The other person keeps the history, and the chat will reappear in your list with the next message.',
  ],
  'deleteDialog.cancel': ['Оставить', 'Keep it'],
  'deleteDialog.pending': ['Удаляем…', 'Deleting…'],
  'deleteDialog.confirm': ['Удалить', 'Delete'],
  deleteSuccess: ['Чат удалён из списка', 'The chat has been deleted from your list'],
  deleteError: ['Не удалось удалить чат', 'The chat could not be deleted'],
})
