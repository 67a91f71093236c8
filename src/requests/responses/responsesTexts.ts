import { defineTexts } from '@/lib/texts'

export default defineTexts('responses', {
  forYourRequest: ['Отклики на вашу заявку', 'Responses to your request'],
  respondTitle: ['Откликнуться на заявку', 'Respond to the request'],
  ownResponse: ['Ваш отклик', 'Your offer'],
  openMine: ['Открыть в моих откликах', 'Open in my responses'],
  withdrawn: [
    'Вы отозвали свой отклик. Можно откликнуться снова.',
    'You have withdrawn your offer. You can offer help again.',
  ],
  pickHelper: ['Выберите того, кто поможет вам', 'Choose who will help you'],
  requestLoadError: [
    'Не удалось загрузить информацию о заявке',
    'The details of the request could not be loaded',
  ],
  requestNotFound: ['Заявка не найдена', 'The request could not be found'],
  loadError: ['Не удалось загрузить отклики', 'The offers could not be loaded'],
  empty: ['Пока никто не откликнулся', 'Nobody has responded yet'],
  emptyHint: [
    'Ожидайте откликов от помощников рядом с вами',
    'Helpers near you can see your request. Their offers will appear here',
  ],

  navigator: ['Kivrel Навигатор', 'Kivrel Navigator'],
  yourMessage: ['Ваше сообщение автору заявки', 'Your message to the requester'],
  messagePlaceholder: [
    'Например: Я рядом, могу помочь через 10 минут...',
    'For example: I am nearby and can help in 10 minutes…',
  ],
  messageMissing: ['Пожалуйста, введите сообщение', 'Please enter a message'],
  'counterOffer.toggle': ['Предложить другую цену', 'Offer another price'],
  'counterOffer.toggleHint': [
    'Если цена заявки не подходит, укажите свою до выезда',
    'If the price of the request doesn’t suit you, name yours before you set off',
  ],
  'counterOffer.amount': ['Ваша цена', 'Your price'],
  'counterOffer.original': ['В заявке', 'In the request'],
  'counterOffer.explainer': [
    'Автор увидит обе суммы и отдельно подтвердит вашу цену. Исходная цена заявки останется в истории.',
    'The requester will see both amounts and has to confirm yours. The original price stays in the history.',
  ],
  'counterOffer.range': [
    'Допустимая сумма: от {minAmount} до {maxAmount} ₽',
    'Amounts from {minAmount} to {maxAmount} ₽ are allowed',
  ],
  respond: ['Откликнуться', 'Respond'],
  sent: [
    'Ваш отклик отправлен! Ожидайте ответа от автора запроса.',
    'Your offer has been sent! Wait for the requester’s answer.',
  ],
  sendError: ['Не удалось отправить отклик', 'Your offer could not be sent'],
  checkMine: ['Проверить в моих откликах', 'Check my responses'],
  authRequired: ['Требуется авторизация', 'Please sign in'],
  authRequiredBody: [
    'Для отправки отклика необходимо войти в систему',
    'You have to be signed in to respond',
  ],

  helpsCount: ['Помощей: {count}', 'Helped: {count}'],
  toPlace: ['до места', 'away'],
  toYou: ['до вас', 'away'],
  route: ['Маршрут', 'Route'],
  decline: ['Отклонить', 'Decline'],
  accept: ['Принять помощь', 'Accept help'],
  openChat: ['Открыть чат с помощником', 'Open the chat with the helper'],
  addFavourite: ['Добавить в избранные помощники', 'Add to favourite helpers'],
  favouriteAdded: ['Помощник добавлен в избранные', 'The helper has been added to your favourites'],
  favouriteKnown: ['Помощник уже в избранных', 'The helper is already in your favourites'],
  favouriteError: ['Не удалось добавить в избранные', 'The helper could not be added to your favourites'],

  'acceptDialog.eyebrow': ['Цена согласования', 'The agreed price'],
  'acceptDialog.title': ['Принять помощь?', 'Accept this offer?'],
  'acceptDialog.helper': ['Помощник: {name}', 'Helper: {name}'],
  'acceptDialog.original': ['Исходная цена заявки', 'Original price'],
  'acceptDialog.explainer': [
    'После подтверждения эта сумма фиксируется для обеих сторон и используется при оплате.',
    'Once you accept, this amount is fixed for both of you, and it is what you pay.',
  ],
  'acceptDialog.close': ['Закрыть подтверждение', 'Close without accepting'],
  'acceptDialog.confirm': ['Принять', 'Accept'],
  'acceptDialog.accepting': ['Принимаем…', 'Accepting…'],
  acceptSuccess: [
    'Помощник принят. Открываем личный чат.',
    'The helper has been accepted. Opening your chat.',
  ],
  acceptError: [
    'Не удалось принять помощь. Проверьте соединение и попробуйте снова.',
    'The offer could not be accepted. Check your connection and try again.',
  ],
  'late.withdrawn': ['Помощник отозвал свой отклик', 'The helper has withdrawn the offer'],
  'late.chosen': ['Вы уже выбрали другого помощника', 'You have already chosen another helper'],
  'late.closed': ['Этого помощника уже нельзя выбрать', 'This helper can no longer be chosen'],
  chatDraft: [
    'Отлично! Жду вас. Пожалуйста, напишите, когда будете рядом. 🚗',
    'Great! I’ll be waiting for you. Please message me when you’re nearby. 🚗',
  ],
  'rejectDialog.eyebrow': ['Решение по отклику', 'Your decision'],
  'rejectDialog.title': ['Отклонить помощь?', 'Decline this offer?'],
  'rejectDialog.body': [
    'Помощник больше не сможет быть выбран для этой заявки. Перед отправкой проверьте короткую вежливую причину.',
    'You won’t be able to choose this helper for this request any more. Check the short, polite reason before you send it.',
  ],
  'rejectDialog.reasonLabel': ['Причина для помощника', 'Reason for the helper'],
  'rejectDialog.defaultReason': [
    'Спасибо за отклик. Сейчас он мне не подходит.',
    'Thank you for your offer. It doesn’t suit me right now.',
  ],
  'rejectDialog.reasonHint': [
    'Причина будет видна помощнику в уведомлении.',
    'The helper will see the reason in a notification.',
  ],
  'rejectDialog.reasonRequired': [
    'Укажите причину длиной от 5 до 500 символов.',
    'Give a reason of 5 to 500 characters.',
  ],
  'rejectDialog.close': ['Закрыть подтверждение отказа', 'Close without declining'],
  'rejectDialog.cancel': ['Вернуться', 'Go back'],
  'rejectDialog.rejecting': ['Отклоняем…', 'Declining…'],
  rejectSuccess: [
    'Отклик отклонён, помощник получит указанную причину.',
    'The offer has been declined, and the helper will see your reason.',
  ],
  rejectError: [
    'Не удалось отклонить отклик. Проверьте соединение и попробуйте снова.',
    'The offer could not be declined. Check your connection and try again.',
  ],
})
