import { defineTexts } from '@/lib/texts'

/** How it stands with notifications on this device, wherever that is said. */
export default defineTexts('profile.notify.device', {
  'blocked.title': ['Уведомления запрещены в настройках', 'Notifications are forbidden in the settings'],
  'blocked.body': [
    'Вы запретили уведомления для {host}. Разрешите их в настройках браузера или телефона и откройте этот раздел снова.',
    'You have forbidden notifications from {host}. Allow them in the settings of the browser or phone, then come back here.',
  ],
})
