import { defineTexts } from '@/lib/texts'
import { workDone } from '../requestTexts'

const rateHelper = ['Оцените помощника', 'Rate your helper'] as const

export default defineTexts('myRequests', {
  loadError: ['Не удалось загрузить заявки', 'Your requests could not be loaded'],
  empty: ['У вас пока нет заявок', 'You have no requests yet'],
  emptyText: [
    'Если машина подведёт, водители рядом увидят вашу заявку и приедут.',
    'If your car lets you down, drivers nearby will see your request and come to help.',
  ],
  createShort: ['Создать', 'Create'],
  errorFallback: ['Причина неизвестна', 'The reason is unknown'],
  noResponsesHint: ['Ожидайте откликов от помощников', 'Helpers nearby can see your request'],

  message: ['Написать', 'Message'],
  requestBadge: ['Заявка', 'Asked'],
  // What is due, and the button for it
  'due.choose': ['Выберите помощника', 'Choose a helper'],
  'step.choose': ['Посмотреть отклики', 'See the responses'],
  'due.complete': ['Подтвердите завершение', 'Confirm that it is done'],
  'step.complete': ['Завершить', 'Complete'],
  'due.rate': rateHelper,
  'step.rate': ['Оценить', 'Rate'],
  'due.pay': ['Оплатите помощь', 'Pay for the help'],
  'due.payAndRate': ['Оплатите и оцените', 'Pay and rate'],
  'step.pay': ['Оплатить по СБП', 'Pay'],
  paid: ['Оплачено', 'Paid'],

  'realtime.enRoute': ['Помощник выехал к вам.', 'Your helper has set off.'],
  'realtime.helperArrived': ['{name} прибыл к вам.', '{name} is here.'],
  'realtime.helperDone': [
    'Помощник завершил работу. Подтвердите завершение заявки.',
    'Your helper has finished. Please confirm that the request is complete.',
  ],
  'realtime.helperDoneTitle': workDone,

  'completeDialog.eyebrow': ['Завершение помощи', 'Finishing up'],
  'completeDialog.title': ['Завершить эту заявку?', 'Complete this request?'],
  'completeDialog.close': ['Закрыть подтверждение завершения', 'Close without completing'],
  'completeDialog.body': [
    'Заявка «{problem}» будет завершена. Новые отклики и активное отслеживание остановятся, а история останется доступной.',
    'The request “{problem}” will be completed. New offers and live tracking will stop, but the history will stay available.',
  ],
  'completeDialog.confirm': ['Да, завершить', 'Yes, complete it'],
  'completeDialog.pending': ['Завершаем…', 'Completing…'],
  completeError: ['Не удалось завершить заявку', 'The request could not be completed'],
  completeSuccess: [
    'Заявка завершена. Теперь можно оценить помощника.',
    'The request has been completed. You can now rate your helper.',
  ],
  'rate.title': rateHelper,
  'rate.success': ['Спасибо! Ваша оценка сохранена.', 'Thank you! Your rating has been saved.'],
  'rate.successTitle': ['Оценка отправлена', 'Rating sent'],
  'rate.error': ['Не удалось отправить оценку', 'Your rating could not be sent'],
  'pay.title': ['Оплата по СБП', 'Payment'],
  'pay.hint': [
    'После перевода отметьте оплату — помощник подтвердит получение',
    'Pay in cash, or by SBP from a Russian bank account. Then mark it as paid here: the helper will confirm it',
  ],
  'pay.recipient': ['Получатель', 'Recipient'],
  'pay.phone': ['Телефон (СБП)', 'Phone number (SBP)'],
  'pay.fixedAgreement': [
    'Сумма зафиксирована при принятии отклика. Чтобы изменить её, нужно отменить текущую договорённость и согласовать новую.',
    'The amount was fixed when you accepted the offer. To change it, you need to cancel this agreement and make a new one.',
  ],
  'pay.afterConfirm': [
    'После вашего подтверждения помощник получит уведомление с просьбой подтвердить получение',
    'Once you confirm, your helper is asked to confirm that the money has arrived',
  ],
  'pay.confirm': ['Перевёл, подтвердить', 'I have paid'],
  'pay.receipt': ['СБП перевод {amount} ₽ от {phone}', 'Payment of {amount} ₽ from {phone}'],
  'pay.success': [
    'Оплата отмечена. Помощник получит уведомление для подтверждения.',
    'Your payment has been noted. The helper will be asked to confirm it.',
  ],
  'pay.successTitle': ['Оплата отмечена', 'Marked as paid'],
  'pay.error': ['Не удалось отметить оплату', 'The request could not be marked as paid'],
  'share.title': ['Поделиться с друзьями', 'Share with friends'],
  'share.pickFriends': [
    'Выберите друзей, которым хотите отправить приглашение помочь:',
    'Choose the friends you want to ask for help:',
  ],
})
