import { defineTexts } from '@/lib/texts'

export default defineTexts('nav.hud', {
  guidance: ['Ведение по маршруту', 'Guidance'],
  keepGoing: ['Продолжайте движение', 'Keep going'],
  building: ['Строим маршрут…', 'Finding the route…'],
  recalculating: ['Пересчёт маршрута...', 'Recalculating the route...'],
  noSignal: ['Нет сигнала. Место примерное', 'No signal. Your place is approximate'],
  ferryOnRoute: ['В маршруте есть паром', 'There is a ferry on the route'],

  remaining: ['Осталось', 'Remaining'],

  overview: ['Обзор', 'Overview'],
  voice: ['Голос', 'Voice'],
  close: ['Закрыть', 'Close'],
})
