import { defineTexts } from '@/lib/texts'

export default defineTexts('navigation.navigator', {
  destination: ['Пункт назначения', 'Destination'],
  ownPlace: ['Моё местоположение', 'My location'],
  client: ['Клиент', 'Client'],
  requestDestination: ['Заявка на помощь', 'Request for help'],

  best: ['Лучший', 'Best'],
  faster: ['Быстрее', 'Faster'],
  shorter: ['Короче', 'Shorter'],

  waitingForLocation: [
    'Определяем ваше местоположение — маршрут появится через несколько секунд.',
    'Finding out where you are. The route appears in a few seconds.',
  ],
  locationUnavailable: [
    'Не удалось определить местоположение. Проверьте, включена ли геолокация, и повторите попытку.',
    'Your location could not be found. Check that location is on, and try again.',
  ],
  trustedLocationRequired: [
    'Для маршрута дождитесь точного проверенного сигнала геолокации',
    'For a route, wait for an exact and verified location',
  ],
  radioOrigin: [
    'Геопозиция GPS не подтверждена: маршрут построен от точки по Wi-Fi, ведение будет приблизительным.',
    'GPS is not confirmed: the route begins where Wi-Fi places you, and guidance is approximate.',
  ],
  approximateOrigin: [
    'Точный GPS ещё не найден: маршрут построен от приблизительной позиции и уточнится, когда сигнал станет точнее.',
    'No exact GPS yet: the route begins at a rough position and gets better with the signal.',
  ],

  startFailed: [
    'Не удалось запустить навигатор. Повторите попытку.',
    'The navigator could not be started. Try again.',
  ],
  routeUnavailable: ['Маршрут не удалось восстановить', 'The route could not be restored'],
  notFoundTitle: ['Маршрут не найден', 'No route found'],
  notFound: ['Попробуйте выбрать другую точку', 'Try another place'],
  noFerryRoute: [
    'Без паромов маршрут не найден. Разрешите паромы или выберите другую точку.',
    'There is no route without ferries. Allow ferries or choose another place.',
  ],
  noRoadAtPoint: [
    'Вблизи выбранной точки не найдена доступная дорога. Уточните точку.',
    'There is no road near this place. Choose a more exact one.',
  ],
  unavailable: [
    'Не удалось получить маршрут. Проверьте подключение и повторите попытку.',
    'The route could not be loaded. Check the connection and try again.',
  ],
  offlineNeedsConnection: [
    'Для перестроения подключитесь к интернету',
    'Connect to the internet for a new route',
  ],

  'request.over': ['По этой заявке ехать больше не нужно', 'This request no longer needs you to come'],
  'request.cancelled': [
    'Заявку отменили, ехать больше не нужно',
    'The request has been cancelled. You no longer need to come',
  ],
  'request.taken': [
    'Водителю уже помогает другой, ехать больше не нужно',
    'Somebody else is helping this driver. You no longer need to come',
  ],

  arrivedNotice: ['🎉 Вы прибыли!', '🎉 You have arrived!'],
})
