import { defineTexts } from '@/lib/texts'

export default defineTexts('nav.voice', {
  arrived: ['Вы прибыли в пункт назначения', 'You have arrived at your destination'],
  recalculating: ['Пересчитываю маршрут', 'Recalculating the route'],
  closedAhead: ['Впереди дорога перекрыта. Ищу объезд', 'The road ahead is closed. Looking for a detour'],
  newRoute: ['Новый маршрут. {distance}, {duration}', 'New route. {distance}, {duration}'],
  routeReady: [
    'Маршрут построен. {distance}, примерно {duration}',
    'Route ready. {distance}, about {duration}',
  ],
})
