import { defineTexts } from '@/lib/texts'

export default defineTexts('profile', {
  'ready.toggle': ['Готов помогать', 'Ready to help'],
  'ready.onTitle': ['Готов помогать!', 'Ready to help!'],
  'ready.offTitle': ['Не принимаю заявки', 'Not taking requests'],
  'ready.onHint': [
    'Маркер виден, пока приложение передаёт свежую защищённую геопозицию',
    'Your marker shows while the app sends your latest protected location',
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
    'You are ready to help, and your protected location is being sent.',
  ],
  'ready.enabledBodyWeb': [
    'Режим включён. В браузере он работает, пока Kivrel открыт на экране; в приложении для Android — и в свёрнутом виде.',
    'You are ready to help. In a browser this holds while Kivrel is open on the screen; in the Android app also while it is minimised.',
  ],
  'ready.locationRequiredTitle': ['Нужен доступ к геопозиции', 'Access to your location is needed'],
  'ready.locationRequiredBody': [
    'Режим помощи не включён: разрешите фоновую геопозицию, чтобы ваш маркер не пропадал с карты.',
    'You are not ready to help yet: allow your location in the background, so that your marker stays on the map.',
  ],
  'ready.stopUnconfirmedTitle': ['Геопозиция ещё не отключена', 'Your location is not switched off yet'],
  'ready.stopUnconfirmedBody': [
    'Статус «Готов помогать» выключен, но телефон не подтвердил остановку фоновой геопозиции. Проверьте системные разрешения и повторите.',
    'You are no longer shown as ready to help, but the phone has not confirmed that it stopped sending your location. Check the system permissions and try again.',
  ],
  'ready.saveFailedTitle': ['Статус не изменён', 'Your status has not changed'],
  'ready.saveFailedBody': [
    'Не удалось сохранить режим помощи. Попробуйте ещё раз.',
    'Your readiness could not be saved. Please try again.',
  ],
  'ready.locationOff': [
    'Геолокация на телефоне выключена — вас не видно на карте.',
    'Location is switched off on the phone: you are not on the map.',
  ],
  'ready.locationOffAction': ['Включить геолокацию', 'Switch location on'],

  radius: ['Радиус помощи:', 'Help within:'],

  'backgroundLocation.title': ['Фоновая геопозиция', 'Background location'],
  'backgroundLocation.granted': ['Разрешена всегда', 'Always allowed'],
  'backgroundLocation.grantedBody': [
    'Kivrel поддерживает ваш статус помощника, даже когда приложение свёрнуто. Доступ можно отключить в настройках Android.',
    'Kivrel keeps your helper status up to date while the app is minimised. You can take the access back in the Android settings.',
  ],
  'backgroundLocation.manage': ['Управлять в Android', 'Manage in Android'],
  'backgroundLocation.foregroundOnly': ['Только при использовании', 'Only while in use'],
  'backgroundLocation.foregroundOnlyBody': [
    'Когда приложение свёрнуто, ваш маркер может не обновляться. Выберите в Android «Разрешить всегда».',
    'While the app is minimised, your marker may stand still. Choose “Allow all the time” in Android.',
  ],
  'backgroundLocation.denied': ['Не разрешена', 'Not allowed'],
  'backgroundLocation.deniedBody': [
    'Разрешение дают и отзывают на системной странице приложения. Без него помощь в фоновом режиме ограничена.',
    'The access is given and taken back on the system page of the app. Without it you can help only in part while the app is minimised.',
  ],
  'backgroundLocation.openSettings': ['Открыть разрешение Android', 'Open the Android permission'],
  'backgroundLocation.opening': ['Открываем…', 'Opening…'],
  'backgroundLocation.openFailed': [
    'Не удалось открыть настройки приложения. Откройте Kivrel в настройках Android вручную.',
    'The settings of the app could not be opened. Open Kivrel in the Android settings yourself.',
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
    'Those ready to help with a recent location, however far away',
  ],
  'global.offHint': ['Показывать помощников по всему миру', 'Show helpers worldwide'],
  'verification.needed': ['Для доступа подтвердите:', 'To get access, confirm your'],
  'verification.channels': ['телефон или Telegram', 'phone or Telegram'],

  'nav.directMessages': ['Личные сообщения', 'Direct messages'],
  'nav.statuses': ['Статусы', 'Status'],
  'nav.communication': ['Общение', 'Groups'],
  'nav.dialogs': ['Диалоги', 'Private'],
})
