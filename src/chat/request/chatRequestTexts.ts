import { defineTexts } from '@/lib/texts'

const retry = 'Проверьте соединение и повторите.'
const tryAgain = 'Check your connection and try again.'

/** The steps of a help request that are taken from its chat, and why the chat is closed after it. */
export const chatRequestTexts = defineTexts('chat.request', {
  completing: ['Завершаем заявку', 'Completing the request'],
  'closed.completing': [
    'Активная отправка остановлена до результата завершения заявки.',
    'Sending is paused while the request is being completed.',
  ],
  'closed.completed': ['Заявка завершена.', 'The request has been completed.'],
  'closed.cancelled': ['Заявка отменена.', 'The request was cancelled.'],
  'closed.expired': ['Срок заявки истёк.', 'The request has expired.'],
  'closed.befriend': [
    'Чтобы продолжить общение, добавьте собеседника в друзья.',
    'To stay in touch, add the other person to your friends.',
  ],
  completeSuccessTitle: ['✅ Заявка завершена', '✅ Request completed'],
  completeSuccessBody: ['Пожалуйста, оцените помощника', 'Please rate your helper'],
  markDoneSuccessTitle: ['✅ Готово', '✅ Done'],
  markDoneSuccessBody: [
    'Водитель уведомлён о завершении работы',
    'The driver has been told that the work is done',
  ],
  trackingErrorTitle: ['Отслеживание не начато', 'Tracking has not started'],
  trackingError: ['Проверьте разрешения геолокации', 'Check your location permissions'],
})

export const dialogTexts = defineTexts('chat.actionDialog', {
  'complete.eyebrow': ['Завершение помощи', 'Finishing up'],
  'complete.title': ['Завершить заявку?', 'Complete this request?'],
  'complete.description': [
    'Подтвердите, что помощь оказана. Заявка перейдёт в завершённые, после чего можно будет оценить помощника.',
    'Confirm that you have been helped. The request will then be completed, and you can rate your helper.',
  ],
  'complete.confirm': ['Завершить', 'Complete'],
  'complete.pending': ['Завершаем…', 'Completing…'],
  'complete.failed': [
    `Не удалось завершить заявку. ${retry}`,
    `The request could not be completed. ${tryAgain}`,
  ],
  'markDone.eyebrow': ['Статус работы', 'Work status'],
  'markDone.title': ['Работа выполнена?', 'Is the work done?'],
  'markDone.description': [
    'Водитель получит уведомление и сможет подтвердить завершение заявки.',
    'The driver will be notified and can then complete the request.',
  ],
  'markDone.confirm': ['Уведомить водителя', 'Tell the driver'],
  'markDone.pending': ['Отправляем…', 'Sending…'],
  'markDone.failed': [
    `Не удалось отметить работу выполненной. ${retry}`,
    `The work could not be marked as done. ${tryAgain}`,
  ],
})

export const paymentTexts = defineTexts('chat.payment', {
  title: ['Подтверждение оплаты', 'Payment confirmation'],
  payer: ['Плательщик', 'The payer'],
  receiver: ['Получатель', 'The recipient'],
  confirmedBy: ['подтвердил', 'has confirmed'],
  notConfirmedBy: ['не подтвердил', 'has not confirmed'],
  howToPay: ['Заплатите помощнику и подтвердите это здесь.', 'Pay your helper, then confirm it here.'],
  howToPayBySbp: [
    'Заплатите наличными или по СБП на номер {phone} и подтвердите это здесь.',
    'Pay in cash, or by SBP from a Russian bank account to {phone}. Then confirm it here.',
  ],
  numberForSbp: ['Номер для перевода по СБП: {phone}', 'Phone number (SBP): {phone}'],
  confirmPayment: ['Подтвердить оплату', 'Confirm the payment'],
  confirmReceipt: ['Подтвердить получение', 'Confirm that you were paid'],
  toastTitle: ['Оплата', 'Payment'],
  payerSuccessTitle: ['✅ Оплата подтверждена', '✅ Payment confirmed'],
  payerSuccess: ['Ожидаем подтверждения от получателя', 'Waiting for the recipient to confirm'],
  payerError: ['Не удалось подтвердить оплату', 'The payment could not be confirmed'],
  receiverDoneTitle: ['✅ Готово', '✅ Done'],
  receiverDone: ['Вы подтвердили получение', 'You have confirmed that you were paid'],
  earned: ['Сумма добавлена в ваш заработок', 'The amount has been added to your earnings'],
  receiverError: ['Не удалось подтвердить получение', 'The payment could not be confirmed'],
  payerFirst: [
    'Сначала плательщик должен создать и подтвердить платёж',
    'The payer has to record and confirm the payment first',
  ],
})

export const ratingTexts = defineTexts('rating', {
  title: ['Оцените помощь', 'Rate your helper'],
  howHelped: ['Как вам помог {name}?', 'How well did {name} help you?'],
  sent: ['Спасибо за оценку', 'Thank you for your rating'],
  failed: ['Оценка не отправлена. Попробуйте позже', 'Your rating was not sent. Please try again later'],
})
