import { defineTexts } from '@/lib/texts'

export default defineTexts('connectivity', {
  checking: ['Проверяем…', 'Checking…'],
  dismiss: ['Скрыть это сообщение', 'Hide this message'],
  vpnSettings: ['VPN: открыть настройки', 'Open VPN settings'],
  vpnBlockedTitle: ['VPN не пропускает Kivrel', 'Your VPN is blocking Kivrel'],
  vpnBlockedMessage: [
    'Интернет работает, но выбранный VPN-сервер не видит Kivrel. Смените локацию VPN и нажмите «Повторить».',
    'You’re online, but your VPN server can’t reach Kivrel. Change the VPN location and press “Try again”.',
  ],
  serverUnreachableTitle: ['Сервер Kivrel недоступен', 'Kivrel server unavailable'],
  serverUnreachableMessage: [
    'Интернет есть, но сервер пока не отвечает. Данные на устройстве сохранены.',
    'You’re online, but the server isn’t responding yet. Your data is safe on this device.',
  ],
  offlineTitle: ['Нет доступа к интернету', 'No internet access'],
  offlineMessage: [
    'Проверьте Wi\u2011Fi или мобильную сеть. Kivrel восстановит соединение автоматически.',
    'Check your Wi\u2011Fi or mobile network. Kivrel will reconnect automatically.',
  ],
  screenAwaited: [
    'Экран откроется сам, как только вернётся связь.',
    'The screen will open automatically as soon as you’re back online.',
  ],
})
