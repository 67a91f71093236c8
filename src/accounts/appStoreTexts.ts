import { settings } from '@/settings'

const { hostname } = new URL(settings.origin)

/** What stands around the links to the stores, in the language of the page they stand on. */
export const APP_STORE_TEXTS = {
  ru: {
    title: 'Kivrel на iPhone и iPad',
    steps: `Откройте ${hostname} в Safari; если страница открылась внутри Telegram или VK, сначала нажмите ⋯ → «Открыть в Safari». Нажмите «Поделиться», затем «На экран Домой» и «Добавить»; переключатель «Открывать как веб-приложение» оставьте включённым. Потом откройте Kivrel с новой иконки и войдите заново: у приложения на экране «Домой» свой вход. Только так iPhone присылает уведомления.`,
    installed: 'Вы уже открыли веб-приложение с экрана «Домой». Включите уведомления в профиле.',
    mac: 'На Mac: в Safari выберите «Файл» → «Добавить в Dock» (macOS 14 и новее). QR-коды выше — для телефонов на Android.',
    open: 'Открыть карту',
    label: 'Kivrel для Android',
    qrAlt: 'QR-код страницы Kivrel в',
    scan: 'Отсканируйте код камерой телефона или откройте выбранный магазин.',
  },
  en: {
    title: 'Kivrel on iPhone and iPad',
    steps: `Open ${hostname} in Safari; if the page opened inside Telegram or VK, use ⋯ → Open in Safari first. Tap Share, then Add to Home Screen and Add, and leave Open as Web App on if offered. Then open Kivrel from the new icon and sign in again: the Home Screen app has its own sign-in. Only this way does iPhone deliver notifications.`,
    installed:
      'You are already using the web app from your Home Screen. Turn notifications on in your profile.',
    mac: 'On a Mac: in Safari choose File → Add to Dock (macOS 14 or newer). The QR codes above are for Android phones.',
    open: 'Open the map',
    label: 'Kivrel for Android',
    qrAlt: 'QR code for Kivrel on',
    scan: 'Scan with your phone camera or open your preferred store.',
  },
}
