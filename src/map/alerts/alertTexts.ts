import { defineTexts } from '@/lib/texts'

export const sosTexts = defineTexts('map.sos', {
  notifyNearby: ['Уведомить помощников рядом', 'Alert helpers nearby'],
  'dialog.eyebrow': ['Быстрое оповещение', 'Quick alert'],
  'dialog.title': ['Позвать помощников рядом?', 'Alert helpers nearby?'],
  'dialog.close': ['Закрыть подтверждение SOS', 'Close the SOS confirmation'],
  confirm: [
    'Уведомить всех помощников в радиусе 3 км? Они получат push-уведомление.',
    'Helpers within 3 km will get a notification.',
  ],
  'dialog.scope': [
    'Сигнал получат до 20 доступных помощников со свежей геопозицией в радиусе 3 км. Для подробностей и цены создайте обычную заявку.',
    'The alert goes to up to 20 available helpers recently seen within 3 km. To give details and a price, create an ordinary request.',
  ],
  'dialog.confirm': ['Отправить SOS', 'Send SOS'],
  'dialog.sending': ['Отправляем…', 'Sending…'],
  pushBody: [
    'Срочно нужна помощь на дороге! Откройте приложение.',
    'Someone urgently needs roadside help! Open the app.',
  ],
  locationUnavailable: [
    'Надёжная текущая геопозиция недоступна. Обновите местоположение и попробуйте снова.',
    'Your current location isn’t reliable enough. Update it and try again.',
  ],
  sentTitle: ['SOS отправлен', 'SOS sent'],
  sentBody: [
    'Уведомлено помощников рядом: {count}. Ожидайте звонка или сообщения.',
    'Nearby helpers alerted: {count}. Wait for a call or message.',
  ],
  nobodyNearTitle: ['Никого рядом', 'Nobody nearby'],
  nobodyNearBody: [
    'Поблизости нет доступных помощников. Попробуйте создать заявку.',
    'No helpers are available nearby. Try creating a request.',
  ],
  failedBody: ['Не удалось отправить SOS', 'The SOS could not be sent'],
})

export const shareTexts = defineTexts('map.share', {
  eyebrow: ['Отправить другу', 'Send to a friend'],
  title: ['Поделиться заявкой', 'Share the request'],
  close: ['Закрыть окно', 'Close'],
  description: [
    'Выберите друга: он получит уведомление и сможет открыть эту заявку.',
    'Choose a friend: they will be notified and can open this request.',
  ],
  noFriends: ['Пока нет друзей, с которыми можно поделиться', 'You have no friends to share it with yet'],
  noFriendsHint: [
    'Добавьте друга в разделе общения, затем вернитесь к заявке.',
    'Add a friend, then come back to the request.',
  ],
  loadFailed: [
    'Не удалось загрузить друзей. Проверьте соединение и попробуйте ещё раз.',
    'Your friends could not be loaded. Check the connection and try again.',
  ],
  friendAction: ['Отправить заявку пользователю {name}', 'Send the request to {name}'],
  unknownFriend: ['Друг', 'Friend'],
  online: ['Сейчас в сети', 'Online now'],
  offline: ['Не в сети', 'Offline'],
  sending: ['Отправляем…', 'Sending…'],
  defaultMessage: [
    'Посмотрите эту заявку — возможно, вы сможете помочь.',
    'Take a look at this request: you may be able to help.',
  ],
  sentTitle: ['Заявка отправлена', 'Request sent'],
  sentBody: ['Пользователь {name} получил уведомление.', '{name} has been notified.'],
  failedBody: [
    'Заявка не отправлена. Проверьте соединение и повторите.',
    'The request was not sent. Check the connection and try again.',
  ],
})
