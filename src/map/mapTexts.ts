import { defineTexts } from '@/lib/texts'

export default defineTexts('openRequests', {
  heading: ['Активные заявки', 'Open requests'],
  loadError: ['Не удалось загрузить заявки', 'The requests could not be loaded'],
  empty: ['Сейчас никому не нужна помощь', 'Nobody needs help right now'],
  emptyText: ['Новые заявки появятся здесь сами.', 'New requests will appear here by themselves.'],
  helper: ['Ваш помощник', 'Your helper'],
  place: ['Точка на карте', 'Point on the map'],
  placeText: [
    'Карта ещё строится. Проложить путь туда помогут:',
    'The map is still being built. These will lead you there:',
  ],
})
