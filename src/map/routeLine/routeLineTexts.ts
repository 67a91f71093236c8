import { defineTexts } from '@/lib/texts'

export default defineTexts('map.routeLine', {
  route: ['Маршрут', 'Route'],
  distance: ['расстояние', 'distance'],
  eta: ['в пути', 'on the way'],
  reset: ['Сбросить', 'Remove'],
  clearRoute: ['Сбросить маршрут', 'Remove the route'],

  location: ['Геолокация', 'Location'],
  noLocation: ['Геолокация не поддерживается на этом устройстве', 'This device can’t tell where it is'],
  notLocated: ['Местоположение не определено', 'Your location is not known'],
  allowLocation: ['Разрешите геолокацию в настройках', 'Allow access to your location in the settings'],
})
