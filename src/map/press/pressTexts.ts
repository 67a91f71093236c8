import { defineTexts } from '@/lib/texts'

export default defineTexts('map.place', {
  loading: ['Загрузка...', 'Loading…'],
  unknownAddress: ['Адрес не определён', 'Address unknown'],
  route: ['Проложить маршрут', 'Get directions'],
  routeNote: ['Навигатор с голосом', 'With voice guidance'],
  openIn: ['Открыть в...', 'Open in…'],
  openInNote: ['Яндекс, Google, 2GIS', 'Yandex, Google, 2GIS'],
  event: ['Добавить событие', 'Report event'],
  eventNote: ['ДТП, пробка, ДПС...', 'Accident, traffic, police…'],
  share: ['Поделиться точкой', 'Share this place'],
  shareNote: ['Выбрать чат Kivrel', 'Choose a Kivrel chat'],
  sharedPlace: ['Выбранная точка на карте', 'Place chosen on the map'],
  copy: ['Копировать координаты', 'Copy coordinates'],
  copyNote: ['В буфер обмена', 'To the clipboard'],
  copied: ['Координаты скопированы!', 'Coordinates copied!'],
  coordinates: ['Координаты', 'Coordinates'],

  navigators: ['Построить маршрут', 'Get directions'],
  chooseNavigator: ['Выберите навигатор', 'Choose a navigation app'],
  ownNavigator: ['Kivrel Навигатор', 'Kivrel Navigator'],
  ownNavigatorNote: ['Голосовые подсказки • Офлайн • HUD', 'Voice guidance • Offline • HUD'],
  yandexMaps: ['Яндекс Карты', 'Yandex Maps'],
  yandexMapsNote: ['В приложении или браузере', 'In the app or a browser'],
  yandexNavigator: ['Яндекс.Навигатор', 'Yandex Navigator'],
  yandexNavigatorNote: ['Если установлен', 'If installed'],
  googleNote: ['Карты Google', 'Maps by Google'],
  twoGis: ['2ГИС', '2GIS'],
  twoGisNote: ['Детальные карты', 'Detailed maps'],
})

export const pickTexts = defineTexts('map.pick', {
  tapMap: ['Нажмите на карту', 'Tap the map'],
  keys: ['Или стрелками, затем Enter.', 'Or use the arrow keys, then press Enter.'],
})
