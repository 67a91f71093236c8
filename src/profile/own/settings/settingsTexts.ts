import { defineTexts } from '@/lib/texts'

export default defineTexts('profile', {
  'notify.title': ['Уведомления', 'Notifications'],
  'notify.nearby': ['Новые заявки рядом', 'New requests nearby'],
  'notify.nearbyBody': ['Уведомления о заявках в вашем районе', 'Requests for help in your area'],
  'notify.nearbyShort': ['Уведомления о новых заявках', 'Notifications about new requests'],
  'notify.messages': ['Сообщения', 'Messages'],
  'notify.messagesBody': ['Уведомления о новых сообщениях', 'Notifications about new messages'],
  'notify.messagesShort': ['Уведомления о сообщениях', 'Message notifications'],
  'notify.digest': ['Email-дайджест', 'Email digest'],
  'notify.digestBody': [
    'Ваша активность и полезные новости Kivrel раз в неделю',
    'Your activity and useful Kivrel news, once a week',
  ],
  'notify.digestShort': ['Почтовая сводка', 'Email digest'],
  'notify.digestLanguage': ['Язык следующих писем', 'Language of future emails'],
  'notify.digestLanguageRussian': ['Русский', 'Russian'],
  'notify.digestLanguageEnglish': ['Английский', 'English'],
  'notify.digestLanguageBody': [
    'Подписка управляется переключателем выше. Материалы могут быть на языке публикации.',
    'Use the switch above to subscribe. Articles may be in their original language.',
  ],
  'notify.sound': ['Звук', 'Sound'],
  'notify.soundBody': ['Звуковые уведомления', 'Play a sound with notifications'],
  'notify.soundShort': ['Звук уведомлений', 'Notification sound'],
  saveFailedBody: ['Проверьте соединение и попробуйте ещё раз.', 'Check your connection and try again.'],
  'notify.saveFailedTitle': ['Настройка не сохранена', 'The setting was not saved'],
  'notify.saveFailedBody': [
    'Не удалось сохранить уведомления. Попробуйте ещё раз.',
    'Your notification settings could not be saved. Please try again.',
  ],

  'notify.device.enable': ['Включить уведомления', 'Switch notifications on'],
  'notify.device.enabledTitle': ['Уведомления включены', 'Notifications are on'],
  'notify.device.enabledBody': [
    'Это устройство будет получать уведомления о заявках и сообщениях.',
    'This device will get notifications about requests and messages.',
  ],
  'notify.device.failedTitle': ['Уведомления не включены', 'Notifications are not on'],
  'notify.device.failedBody': [
    'Вы разрешили уведомления, но устройство не удалось подключить. Проверьте соединение и попробуйте ещё раз.',
    'You have allowed notifications, but this device could not be connected. Check your connection and try again.',
  ],
  'notify.pushDeniedTitle': ['Push не разрешены', 'Push notifications aren’t allowed'],
  'notify.pushDeniedBody': [
    'Уведомления внутри приложения продолжат работать.',
    'Notifications inside the app will keep working.',
  ],
  'notify.pushIosTitle': ['Уведомления — после установки', 'Install the app to get notifications'],
  'notify.pushIosBody': [
    'На iPhone уведомления приходят только приложению на экране «Домой»: в Safari «Поделиться» → «На экран Домой», затем откройте Kivrel с иконки и включите их здесь. Уведомления внутри приложения работают и сейчас.',
    'On an iPhone, notifications come only to an app on the Home Screen: in Safari tap Share → Add to Home Screen, then open Kivrel from its icon and switch them on here. Notifications inside the app already work.',
  ],

  'calls.title': ['Звонки', 'Calls'],
  'calls.allow': ['Разрешить звонки', 'Allow calls'],
  'calls.allowBody': ['Принимать входящие аудио и видеозвонки', 'Receive audio and video calls'],
  'calls.allowShort': ['Разрешить входящие звонки', 'Allow incoming calls'],
  'calls.mic': ['Микрофон при ответе', 'Microphone when you answer'],
  'calls.micBody': ['Включать микрофон автоматически', 'Turn the microphone on automatically'],
  'calls.micShort': ['Включать микрофон при ответе', 'Switch the microphone on when I answer'],
  'calls.camera': ['Камера при видеозвонке', 'Camera in video calls'],
  'calls.cameraBody': ['Включать камеру автоматически', 'Turn the camera on automatically'],
  'calls.cameraOnVideo': ['Включать камеру при видеозвонке', 'Switch the camera on in video calls'],
})
