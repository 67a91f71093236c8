import { defineTexts } from '@/lib/texts'

/** The people around a person: favourite helpers, friends, and what others say. */
export default defineTexts('profile.community', {
  favourites: ['Избранные помощники', 'Favourite helpers'],
  'favourites.empty': ['У вас пока нет избранных помощников.', 'You have no favourite helpers yet.'],
  'favourites.emptyHint': [
    'Принимайте помощь и добавляйте лучших помощников ⭐',
    'Accept help and star the best helpers ⭐',
  ],
  chatFailed: ['Не удалось открыть чат', 'The chat could not be opened'],

  friends: ['Друзья', 'Friends'],
  'friends.requests': ['Заявки', 'Requests'],
  'friends.requestsTitle': ['Заявки в друзья', 'Friend requests'],
  'friends.add': ['Добавить', 'Add'],
  'friends.loadError': ['Не удалось загрузить друзей', 'Your friends could not be loaded'],
  'friends.empty': ['Пока нет друзей', 'No friends yet'],
  'friends.emptyHint': ['Добавьте друзей, чтобы быстрее находить помощь', 'Add friends to find help faster'],
  'friends.ready': ['Готов помочь', 'Ready to help'],
  'friends.write': ['Написать: {name}', 'Message {name}'],
  'friends.remove': ['Удалить {name} из друзей', 'Remove {name} from your friends'],
  'friends.showAll': ['Показать всех ({count})', 'Show all ({count})'],

  reviews: ['Мои отзывы', 'My reviews'],
  'reviews.empty': ['Пока нет отзывов', 'No reviews yet'],
  'reviews.emptyHint': [
    'Отзывы появятся после завершения заказов',
    'Reviews appear once a request is completed',
  ],
})
