import { defineTexts } from '@/lib/texts'

export default defineTexts('navigation.navigator', {
  destination: ['Пункт назначения', 'Destination'],
  ownPlace: ['Моё местоположение', 'My location'],
  client: ['Клиент', 'Driver'],
  requestDestination: ['Заявка на помощь', 'Help request'],

  best: ['Лучший', 'Best'],
  faster: ['Быстрее', 'Faster'],
  shorter: ['Короче', 'Shorter'],

  waitingForLocation: [
    'Определяем ваше местоположение — маршрут появится через несколько секунд.',
    'Finding your location. The route will appear in a few seconds.',
  ],
  locationUnavailable: [
    'Не удалось определить местоположение. Проверьте, включена ли геолокация, и повторите попытку.',
    'Your location could not be found. Check that location is turned on, and try again.',
  ],
  trustedLocationRequired: [
    'Для маршрута дождитесь точного проверенного сигнала геолокации',
    'To get a route, wait until your exact location is confirmed',
  ],
  radioOrigin: [
    'Геопозиция GPS не подтверждена: маршрут построен от точки по Wi-Fi, ведение будет приблизительным.',
    'Your GPS position isn’t confirmed: the route starts from your Wi-Fi location, so guidance will be approximate.',
  ],
  approximateOrigin: [
    'Точный GPS ещё не найден: маршрут построен от приблизительной позиции и уточнится, когда сигнал станет точнее.',
    'No exact GPS position yet: the route starts from your approximate location and will be refined as the signal improves.',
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
    'There is no usable road near this place. Choose a more precise one.',
  ],
  unavailable: [
    'Не удалось получить маршрут. Проверьте подключение и повторите попытку.',
    'The route could not be loaded. Check the connection and try again.',
  ],
  offlineNeedsConnection: [
    'Для перестроения подключитесь к интернету',
    'Connect to the internet to get a new route',
  ],

  'request.over': ['По этой заявке ехать больше не нужно', 'You’re no longer needed for this request'],
  'request.cancelled': [
    'Заявку отменили, ехать больше не нужно',
    'The request has been cancelled. There’s no need to drive there any more',
  ],
  'request.taken': [
    'Водителю уже помогает другой, ехать больше не нужно',
    'Somebody else is helping this driver. There’s no need to drive there any more',
  ],

  arrivedNotice: ['🎉 Вы прибыли!', '🎉 You have arrived!'],
})
