import { defineTexts } from '@/lib/texts'

export default defineTexts('map.location', {
  here: ['Вы здесь!', 'You are here!'],
  approximate: ['Примерное местоположение', 'Approximate location'],
  markerTitle: ['{title} (точность ~{value} {unit})', '{title} (accuracy ~{value} {unit})'],
  accuracy: ['точность', 'accuracy'],
  confidence: ['достоверность', 'confidence'],
  readyToHelp: ['Готов помогать', 'Ready to help'],
  notReadyToHelp: ['Не готов помогать', 'Not ready to help'],
  source: ['Источник: {source}', 'Source: {source}'],
  'source.searching': ['определяется', 'being determined'],
  'source.gnssWithheld': ['сеть (GPS не подтверждён)', 'network (GPS not confirmed)'],
  gpsSpoofed: [
    'Геопозиция GPS не подтверждена — показано приблизительное положение по Wi-Fi',
    'GPS location not confirmed: showing an approximate location from Wi-Fi',
  ],
  helpersHere: ['Помощники в этой точке', 'Helpers at this place'],
  showHelper: ['Показать', 'Show'],

  status: [
    'Геопозиция: источник {source}; качество {quality}',
    'Location: source {source}; quality {quality}',
  ],
  'quality.searching': ['поиск сигнала', 'looking for a signal'],
  'quality.bad': ['плохое', 'poor'],

  'state.searching': ['Определяем место', 'Finding your location'],
  'state.unavailable': ['Место не определено', 'Location unknown'],
  'state.permissionDenied': ['Нет доступа к месту', 'No access to your location'],
  'state.unconfirmed': ['Место не подтверждено', 'Location not confirmed'],

  'error.unavailable.accessible': ['геопозиция недоступна', 'location unavailable'],
  'error.unavailable.actionable': [
    'Не удалось определить местоположение. Проверьте, включена ли геолокация, и повторите попытку.',
    'Your location could not be determined. Check that location is turned on, and try again.',
  ],
  'error.permissionDenied.accessible': ['нет разрешения на геопозицию', 'no permission to use your location'],
  'error.permissionDenied.actionable': [
    'Разрешите доступ к точной геопозиции в настройках приложения и повторите попытку.',
    'Allow access to your precise location in the app’s settings, and try again.',
  ],
  'error.invalidCoordinates.accessible': ['получены некорректные координаты', 'invalid coordinates received'],
  'error.invalidCoordinates.actionable': [
    'Геопозиция вернула некорректные данные. Выключите и снова включите GPS.',
    'Your device reported an invalid location. Turn GPS off and on again.',
  ],
  'error.untrustedSignal.accessible': ['не удалось подтвердить геопозицию', 'location not confirmed'],
  'error.untrustedSignal.actionable': [
    'Не удалось подтвердить геопозицию. Повторите попытку на открытом месте; карту можно использовать вручную.',
    'Your location could not be confirmed. Try again out in the open; you can still move the map yourself.',
  ],
  'error.staleSignal.accessible': ['геопозиция устарела', 'location out of date'],
  'error.staleSignal.actionable': [
    'Геопозиция давно не обновлялась. Проверьте GPS и интернет.',
    'Your location hasn’t been updated for a while. Check your GPS and internet connection.',
  ],
  'error.radioMotionHold.accessible': [
    'движение по радиосигналам пока не подтверждено',
    'movement detected from radio signals not confirmed yet',
  ],
  'error.radioMotionHold.actionable': [
    'Положение на карте временно зафиксировано, пока приложение перепроверяет Wi-Fi и сотовые сигналы.',
    'Your location on the map is on hold while the app double-checks Wi-Fi and mobile signals.',
  ],
  'error.gnssWithheld.accessible': [
    'GPS не подтверждён, показана позиция по сети',
    'GPS not confirmed, showing your network location',
  ],
  'error.gnssWithheld.actionable': [
    'GPS расходится с положением по Wi‑Fi и сотовой сети. На карте показана позиция по сети; когда GPS снова совпадёт с ней, приложение вернётся к GPS.',
    'GPS doesn’t match Wi‑Fi and the mobile network. The map shows your network location, and will go back to GPS once they match again.',
  ],
  'error.spoofingSuspected.accessible': ['возможна подмена геопозиции', 'location may be fake'],
  'error.spoofingSuspected.actionable': [
    'Не удалось подтвердить геопозицию GPS. Она может быть неточной. Проверьте положение на карте; при доступном сигнале Wi-Fi или сотовой сети приложение покажет приблизительную позицию.',
    'Your GPS location could not be confirmed and may be wrong. Check your location on the map; if Wi-Fi or a mobile network is available, the app will show an approximate one.',
  ],
  'error.approximate.accessible': ['место известно приблизительно', 'location only approximate'],
  'error.approximate.actionable': [
    'Местоположение приблизительное. Дождитесь более точного сигнала.',
    'Your location is approximate. Wait for a more accurate signal.',
  ],

  openSettings: ['Открыть настройки', 'Open settings'],
  dismiss: ['{message} — Скрыть предупреждение', '{message} — Dismiss the warning'],
})
