import { defineTexts } from '@/lib/texts'

export default defineTexts('navV3', {
  whereTo: ['Куда поедем?', 'Where to?'],

  toHome: ['Домой', 'Home'],
  toWork: ['На работу', 'To work'],
  favorites: ['Избранные', 'Favourites'],
  add: ['Добавить', 'Add'],
  'places.one': ['{count} место', '{count} place'],
  'places.few': ['{count} места'],
  'places.many': ['{count} мест'],
  'places.other': ['{count} места', '{count} places'],
  recent: ['Недавние', 'Recent'],
  history: ['История', 'History'],
  iAmHere: ['Я здесь', 'I am here'],
  avoidFerries: ['Без паромов', 'Avoid ferries'],

  building: ['Строим маршруты…', 'Finding the ways…'],
  noWays: ['Маршрут не построен', 'No route found'],
  ways: ['Варианты пути', 'Ways to choose from'],
  route: ['Маршрут', 'Route'],
  arrival: ['прибытие', 'arrival'],
  go: ['Поехали', 'Go'],
  driveCarefully: ['Поехать с осторожностью', 'Drive with care'],

  ferry: ['Паром', 'Ferry'],
  trafficDelay: ['+{percent}% из-за пробок', '+{percent}% in traffic'],
  blockedReported: ['Сообщено о перекрытии', 'A closure is reported'],
  hazardCount: ['Событий: {count}', 'Events: {count}'],

  'hazard.reportedBlockage': [
    'Пользователи сообщили о перекрытии рядом с этим маршрутом. Это не официальное подтверждение — проверьте знаки и обстановку.',
    'People have reported a closure near this route. That is not official: watch the signs and the road.',
  ],
  'hazard.advisory': [
    'По маршруту есть подтверждённые дорожные события; при выборе варианта они учтены.',
    'There are confirmed events along the route; the choice takes them into account.',
  ],
  'hazard.partial': [
    'Проверка дорожных событий выполнена частично. Следите за знаками и обстановкой.',
    'Only a part of the route could be checked for road events. Watch the signs and the road.',
  ],
  'hazard.unavailable': [
    'Данные о дорожных событиях временно недоступны. Маршрут построен только по дорожному графу.',
    'Road events are not known at the moment. The route follows the road map alone.',
  ],
  ferryNotice: [
    'Маршрут включает паром. Перед поездкой уточните расписание, доступность рейса и условия перевозки автомобиля. Время прибытия зависит от рейса и ожидания.',
    'The route includes a ferry. Check its timetable and whether it takes your car before you set off. When you arrive depends on the ferry and the wait.',
  ],
})
