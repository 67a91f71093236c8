import { defineTexts } from '@/lib/texts'

export default defineTexts('locationAccess', {
  title: ['Разрешите доступ к геопозиции', 'Allow access to your location'],
  asks: [
    'Иначе никто не видит, где вы. Браузер спросит ещё раз.',
    'Otherwise nobody can see where you are. Your browser will ask again.',
  ],
  allow: ['Разрешить', 'Allow'],
  inOtherApp: [
    'Откройте Kivrel в браузере телефона и разрешите доступ там.',
    'Open Kivrel in your phone’s browser and allow access there.',
  ],
  apple: [
    'Нажмите значок слева в адресной строке → «Настройки веб-сайта» → «Геопозиция» → «Разрешить».',
    'Tap the icon on the left of the address bar → Website Settings → Location → Allow.',
  ],
  'apple.installed': [
    'Откройте «Настройки» → «Конфиденциальность и безопасность» → «Службы геолокации» → «Сайты Safari» → «При использовании».',
    'Open Settings → Privacy & Security → Location Services → Safari Websites → While Using.',
  ],
  'apple.app': [
    'Откройте «Настройки» → «Конфиденциальность и безопасность» → «Службы геолокации» → Kivrel → «При использовании приложения».',
    'Open Settings → Privacy & Security → Location Services → Kivrel → While Using the App.',
  ],
  android: [
    'Нажмите значок слева от адреса сайта → «Разрешения» и включите местоположение.',
    'Tap the icon to the left of the address → Permissions, and turn location on.',
  ],
  'android.installed': [
    'Откройте настройки телефона → «Приложения» → Kivrel → «Разрешения» → «Местоположение» → «Разрешить всегда».',
    'Open the phone’s settings → Apps → Kivrel → Permissions → Location → Allow all the time.',
  ],
  desktop: [
    'Нажмите значок слева от адреса сайта и включите местоположение.',
    'Click the icon to the left of the address, and turn location on.',
  ],
})
