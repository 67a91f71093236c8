import { defineTexts } from '@/lib/texts'

export default defineTexts('navV3', {
  whereTo: ['Куда поедем?', 'Where to?'],

  toHome: ['Домой', 'Home'],
  toWork: ['На работу', 'Work'],
  favorites: ['Избранные', 'Favourites'],
  add: ['Добавить', 'Add'],
  'places.one': ['{count} место', '{count} place'],
  'places.few': ['{count} места'],
  'places.many': ['{count} мест'],
  'places.other': ['{count} места', '{count} places'],
  recent: ['Недавние', 'Recent'],
  history: ['История', 'History'],
  iAmHere: ['Я здесь', 'My location'],
  avoidFerries: ['Без паромов', 'Avoid ferries'],

  building: ['Строим маршруты…', 'Finding routes…'],
  noWays: ['Маршрут не построен', 'No route found'],
  ways: ['Варианты пути', 'Route options'],
  route: ['Маршрут', 'Route'],
  arrival: ['прибытие', 'arrival'],
  go: ['Поехали', 'Go'],
  driveCarefully: ['Поехать с осторожностью', 'Drive with care'],

  ferry: ['Паром', 'Ferry'],
  trafficDelay: ['+{percent}% из-за пробок', '+{percent}% in traffic'],
  blockedReported: ['Сообщено о перекрытии', 'Closure reported'],
  hazardCount: ['Событий: {count}', 'Events: {count}'],

  'hazard.reportedBlockage': [
    'Пользователи сообщили о перекрытии рядом с этим маршрутом. Это не официальное подтверждение — проверьте знаки и обстановку.',
    'People have reported a closure near this route. This isn’t official confirmation, so watch the signs and the road.',
  ],
  'hazard.advisory': [
    'По маршруту есть подтверждённые дорожные события; при выборе варианта они учтены.',
    'There are confirmed road events along the route. They have been taken into account.',
  ],
  'hazard.partial': [
    'Проверка дорожных событий выполнена частично. Следите за знаками и обстановкой.',
    'Only part of the route could be checked for road events. Watch the signs and the road.',
  ],
  'hazard.unavailable': [
    'Данные о дорожных событиях временно недоступны. Маршрут построен только по дорожному графу.',
    'Road event data is unavailable at the moment. The route is based on the road map alone.',
  ],
  ferryNotice: [
    'Маршрут включает паром. Перед поездкой уточните расписание, доступность рейса и условия перевозки автомобиля. Время прибытия зависит от рейса и ожидания.',
    'The route includes a ferry. Before you set off, check that it is running, when it leaves and whether it takes your car. Your arrival time depends on the ferry and the wait.',
  ],
})
