import { defineTexts } from '@/lib/texts'

/* What is known of a point of the map, in its tooltip and in its details. */
export default defineTexts('adminFingerprint', {
  'field.bssid': ['Идентификатор BSSID', 'BSSID'],
  'field.ssid': ['Имя сети (SSID)', 'Network name (SSID)'],
  'field.cellId': ['Идентификатор соты (Cell ID)', 'Cell ID'],
  'field.operator': ['Оператор', 'Operator'],
  'field.network': ['Тип сети', 'Network type'],
  'field.observations': ['Наблюдений', 'Observations'],
  'field.accuracy': ['Точность', 'Accuracy'],
  'field.radius': ['Радиус', 'Radius'],
  'field.coordinates': ['Координаты', 'Coordinates'],
  'field.user': ['Пользователь', 'User'],
  'field.source': ['Источник', 'Source'],
  'field.speed': ['Скорость', 'Speed'],
  'field.position': ['Тип позиции', 'Location type'],
  'field.warnings': ['Очки риска', 'Risk score'],

  'value.hidden': ['Скрытая сеть', 'Hidden network'],
  'value.unknown': ['Нет данных', 'No data'],
  'value.meters': ['±{value} м', '±{value} m'],
  'value.kmh': ['{value} км/ч', '{value} km/h'],
  'value.verified': ['Проверено', 'Verified'],
  'value.pending': ['Ожидает проверки', 'Awaiting verification'],
  'value.reportedPosition': [
    'Заявленная позиция, не принятая как доверенная',
    'Reported location, not accepted as trusted',
  ],
  'value.trustedPosition': ['Доверенная серверная позиция', 'Trusted location from the service'],
  'value.suspect': ['Позиция отмечена как подозрительная', 'This location is marked as suspicious'],
  'value.helper': ['Активный помощник', 'Active helper'],
  'value.user': ['Пользователь', 'User'],
})
