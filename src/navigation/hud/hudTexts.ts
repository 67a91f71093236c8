import { defineTexts } from '@/lib/texts'

export default defineTexts('nav.hud', {
  guidance: ['Ведение по маршруту', 'Guidance'],
  keepGoing: ['Продолжайте движение', 'Keep going'],
  toDestination: ['До пункта назначения', 'To your destination'],
  lanes: [
    'Нужные полосы, считая слева: {right} из {count}',
    'Your lanes, counted from the left: {right} of {count}',
  ],
  building: ['Строим маршрут…', 'Finding a route…'],
  recalculating: ['Пересчёт маршрута...', 'Recalculating the route…'],
  noSignal: ['Нет сигнала. Место примерное', 'No signal. Your location is approximate'],
  tooRough: ['Слабый сигнал. Маршрут не обновляется', 'Weak signal. The route isn’t updating'],
  closedAhead: ['Сообщено о перекрытии впереди', 'Road closure reported ahead'],
  detour: ['Впереди перекрыто. Ведём в объезд', 'Road closed ahead. Taking a detour'],
  longerDetour: ['Впереди перекрыто. Объезд: +{minutes} мин', 'Road closed ahead. Detour: +{minutes} min'],
  ferryOnRoute: ['В маршруте есть паром', 'There is a ferry on the route'],

  remaining: ['Осталось', 'Remaining'],

  overview: ['Обзор', 'Overview'],
  voice: ['Голос', 'Voice'],
  voiceless: ['Этот браузер не умеет говорить.', 'This browser can’t read directions aloud.'],
})
