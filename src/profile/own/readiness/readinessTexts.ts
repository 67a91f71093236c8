import { defineTexts } from '@/lib/texts'

export default defineTexts('profile', {
  'ready.toggle': ['Готов помогать', 'Ready to help'],
  'ready.onTitle': ['Готов помогать!', 'Ready to help!'],
  'ready.offTitle': ['Не принимаю заявки', 'Not ready to help'],
  'ready.onHint': [
    'Маркер виден, пока приложение передаёт свежую защищённую геопозицию',
    'You’re on the map while the app securely sends your current location',
  ],
  'ready.onHintWeb': [
    'В браузере вас видно на карте, только пока Kivrel открыт на экране. Свернёте — через несколько минут маркер пропадёт.',
    'In a browser you’re on the map only while Kivrel is open on screen. Minimise it, and your marker disappears after a few minutes.',
  ],
  'ready.offHint2': [
    'Просмотр помощников на карте остаётся доступен',
    'You can still see helpers on the map',
  ],
  'ready.enabledTitle': ['Готов помогать', 'Ready to help'],
  'ready.enabledBody': [
    'Режим включён, защищённая геопозиция передаётся.',
    'You’re shown as ready to help, and your location is being sent securely.',
  ],
  'ready.enabledBodyWeb': [
    'Режим включён. В браузере он работает, пока Kivrel открыт на экране; в приложении для Android — и в свёрнутом виде.',
    'You’re shown as ready to help. In a browser this works only while Kivrel is open on screen; in the Android app, it works when minimised too.',
  ],
  'ready.locationRequiredTitle': ['Нужен доступ к геопозиции', 'Access to your location is needed'],
  'ready.locationRequiredBody': [
    'Режим помощи не включён: разрешите фоновую геопозицию, чтобы ваш маркер не пропадал с карты.',
    '“Ready to help” isn’t on yet: allow background location so that your marker stays on the map.',
  ],
  'ready.stopUnconfirmedTitle': ['Геопозиция ещё не отключена', 'Your location is not switched off yet'],
  'ready.stopUnconfirmedBody': [
    'Статус «Готов помогать» выключен, но телефон не подтвердил остановку фоновой геопозиции. Проверьте системные разрешения и повторите.',
    'You’re no longer shown as ready to help, but your phone hasn’t confirmed that it has stopped sending your location. Check the system permissions and try again.',
  ],
  'ready.saveFailedTitle': ['Статус не изменён', 'Your status has not changed'],
  'ready.saveFailedBody': [
    'Не удалось сохранить режим помощи. Попробуйте ещё раз.',
    'Your “Ready to help” setting could not be saved. Please try again.',
  ],
  'ready.locationOff': [
    'Геолокация на телефоне выключена — вас не видно на карте.',
    'Location is off on your phone, so you’re not on the map.',
  ],
  'ready.locationOffAction': ['Включить геолокацию', 'Switch location on'],

  radius: ['Радиус помощи:', 'Help within:'],

  'backgroundLocation.title': ['Фоновая геопозиция', 'Background location'],
  'backgroundLocation.granted': ['Разрешена всегда', 'Always allowed'],
  'backgroundLocation.grantedBody': [
    'Kivrel поддерживает ваш статус помощника, даже когда приложение свёрнуто. Доступ можно отключить в настройках Android.',
    'Kivrel keeps your helper status up to date even when the app is minimised. You can turn off access in Android settings.',
  ],
  'backgroundLocation.manage': ['Управлять в Android', 'Manage in Android'],
  'backgroundLocation.foregroundOnly': ['Только при использовании', 'Only while in use'],
  'backgroundLocation.foregroundOnlyBody': [
    'Когда приложение свёрнуто, ваш маркер может не обновляться. Выберите в Android «Разрешить всегда».',
    'When the app is minimised, your marker may stop updating. Choose “Allow all the time” in Android.',
  ],
  'backgroundLocation.denied': ['Не разрешена', 'Not allowed'],
  'backgroundLocation.deniedBody': [
    'Разрешение дают и отзывают на системной странице приложения. Без него помощь в фоновом режиме ограничена.',
    'You can allow or remove access on the app’s page in system settings. Without it, helping in the background is limited.',
  ],
  'backgroundLocation.openSettings': ['Открыть разрешение Android', 'Open Android permissions'],
  'backgroundLocation.opening': ['Открываем…', 'Opening…'],
  'backgroundLocation.openFailed': [
    'Не удалось открыть настройки приложения. Откройте Kivrel в настройках Android вручную.',
    'The app’s settings could not be opened. Go to Android settings and open Kivrel there.',
  ],

  'global.title': ['Глобальный обзор', 'Global view'],
  'global.lockedTitle': ['Глобальный обзор 🔒', 'Global view 🔒'],
  'global.needVerify': [
    'Подтвердите телефон или Telegram для доступа',
    'Confirm your phone or Telegram to get access',
  ],
  'global.toggleLabel': ['Показывать помощников со всего мира', 'Show helpers worldwide'],
  'global.onHint': [
    'Готовые помогать с недавней геопозицией — без ограничения расстояния',
    'People ready to help who have recently shared their location, however far away',
  ],
  'global.offHint': ['Показывать помощников по всему миру', 'Show helpers worldwide'],
  'verification.needed': ['Для доступа подтвердите:', 'To get access, confirm your'],
  'verification.channels': ['телефон или Telegram', 'phone or Telegram'],

  'nav.directMessages': ['Личные сообщения', 'Direct messages'],
  'nav.statuses': ['Статусы', 'Status'],
  'nav.communication': ['Общение', 'Groups'],
  'nav.dialogs': ['Диалоги', 'Private'],
})
