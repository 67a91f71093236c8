import { defineTexts } from '@/lib/texts'

export const sosTexts = defineTexts('map.sos', {
  notifyNearby: ['Уведомить помощников рядом', 'Alert helpers nearby'],
  'dialog.eyebrow': ['Быстрое оповещение', 'Quick alert'],
  'dialog.title': ['Позвать помощников рядом?', 'Call helpers nearby?'],
  'dialog.close': ['Закрыть подтверждение SOS', 'Close the SOS question'],
  confirm: [
    'Уведомить всех помощников в радиусе 3 км? Они получат push-уведомление.',
    'Alert all helpers within 3 km? They will get a notification.',
  ],
  'dialog.scope': [
    'Сигнал получат до 20 доступных помощников со свежей геопозицией в радиусе 3 км. Для подробностей и цены создайте обычную заявку.',
    'Up to 20 available helpers with a recent location within 3 km will get it. For details and a price, create a normal request.',
  ],
  'dialog.confirm': ['Отправить SOS', 'Send the SOS'],
  'dialog.sending': ['Отправляем…', 'Sending…'],
  pushBody: [
    'Срочно нужна помощь на дороге! Откройте приложение.',
    'Urgent help is needed on the road! Open the application.',
  ],
  locationUnavailable: [
    'Надёжная текущая геопозиция недоступна. Обновите местоположение и попробуйте снова.',
    'Your location is not known well enough. Update it and try again.',
  ],
  sentTitle: ['SOS отправлен', 'SOS sent'],
  sentBody: [
    'Уведомлено помощников рядом: {count}. Ожидайте звонка или сообщения.',
    'Helpers alerted nearby: {count}. Wait for a call or a message.',
  ],
  nobodyNearTitle: ['Никого рядом', 'Nobody near'],
  nobodyNearBody: [
    'Поблизости нет доступных помощников. Попробуйте создать заявку.',
    'There are no available helpers nearby. Try creating a request.',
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
    'Look at this request: perhaps you can help.',
  ],
  sentTitle: ['Заявка отправлена', 'Request sent'],
  sentBody: ['Пользователь {name} получил уведомление.', '{name} has been notified.'],
  failedBody: [
    'Заявка не отправлена. Проверьте соединение и повторите.',
    'The request was not sent. Check the connection and try again.',
  ],
})
