import { defineTexts } from '@/lib/texts'

/** How it stands with notifications on this device, wherever that is said. */
export default defineTexts('profile.notify.device', {
  'ask.title': ['Уведомления на этом устройстве выключены', 'Notifications are off on this device'],
  'ask.body': [
    'Разрешите их, чтобы узнавать о заявках рядом и новых сообщениях, когда Kivrel закрыт.',
    'Turn them on to hear about nearby requests and new messages while Kivrel is closed.',
  ],
  'blocked.title': ['Уведомления запрещены в настройках', 'Notifications are blocked in your settings'],
  'blocked.body': [
    'Вы запретили уведомления для {host}. Разрешите их в настройках браузера или телефона и откройте этот раздел снова.',
    'You have blocked notifications from {host}. Allow them in your browser or phone settings, then come back here.',
  ],
  'needs_home_screen.title': ['Уведомления — после установки', 'Install Kivrel to get notifications'],
  'needs_home_screen.body': [
    'На iPhone уведомления приходят только приложению на экране «Домой»: в Safari нажмите «Поделиться» → «На экран Домой», затем откройте Kivrel с иконки и вернитесь сюда.',
    'On an iPhone, only apps on the Home Screen get notifications: in Safari, tap Share → Add to Home Screen, then open Kivrel from its icon and come back here.',
  ],
  'unsupported.title': ['Этот браузер не получает уведомления', 'This browser doesn’t support notifications'],
  'unsupported.body': [
    'Уведомления внутри Kivrel работают. Чтобы получать их при закрытом приложении, установите Kivrel для Android или откройте сайт в другом браузере.',
    'You still get notifications inside Kivrel. To get them while it is closed, install Kivrel for Android or open the site in another browser.',
  ],
})
