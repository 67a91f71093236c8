import { defineTexts } from '@/lib/texts'
import { workDone } from '../requestTexts'

const rateHelper = ['Оцените помощника', 'Rate your helper'] as const

export default defineTexts('myRequests', {
  loadError: ['Не удалось загрузить заявки', 'Your requests could not be loaded'],
  empty: ['У вас пока нет заявок', 'You have no requests yet'],
  emptyText: [
    'Если машина подведёт, водители рядом увидят вашу заявку и приедут.',
    'If your car lets you down, drivers nearby will see your request and come.',
  ],
  createShort: ['Создать', 'Create'],
  errorFallback: ['Причина неизвестна', 'Nobody knows why'],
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
  'step.pay': ['Оплатить по СБП', 'Pay by SBP'],
  paid: ['Оплачено', 'Paid'],

  'realtime.enRoute': ['Помощник выехал к вам.', 'Your helper has set out.'],
  'realtime.helperArrived': ['{name} прибыл к вам.', '{name} is here.'],
  'realtime.helperDone': [
    'Помощник завершил работу. Подтвердите завершение заявки.',
    'The helper has finished. Please confirm it.',
  ],
  'realtime.helperDoneTitle': workDone,

  'completeDialog.eyebrow': ['Завершение помощи', 'Completing the help'],
  'completeDialog.title': ['Завершить эту заявку?', 'Complete this request?'],
  'completeDialog.close': ['Закрыть подтверждение завершения', 'Close without completing'],
  'completeDialog.body': [
    'Заявка «{problem}» будет завершена. Новые отклики и активное отслеживание остановятся, а история останется доступной.',
    'The request “{problem}” will be completed. It takes no more responses and nobody is followed any longer; its history stays.',
  ],
  'completeDialog.confirm': ['Да, завершить', 'Yes, complete it'],
  'completeDialog.pending': ['Завершаем…', 'Completing…'],
  completeError: ['Не удалось завершить заявку', 'The request could not be completed'],
  completeSuccess: [
    'Заявка завершена. Теперь можно оценить помощника.',
    'The request is completed. You can rate your helper now.',
  ],
  'rate.title': rateHelper,
  'rate.success': ['Спасибо! Ваша оценка сохранена.', 'Thank you! Your rating has been saved.'],
  'rate.successTitle': ['Оценка отправлена', 'Rating sent'],
  'rate.error': ['Не удалось отправить оценку', 'Your rating could not be sent'],
  'pay.title': ['Оплата по СБП', 'Payment by SBP'],
  'pay.hint': [
    'После перевода отметьте оплату — помощник подтвердит получение',
    'SBP sends money from one Russian bank to another by phone number. Make the transfer or pay in cash, then mark it here: the helper will confirm it',
  ],
  'pay.recipient': ['Получатель', 'Receiver'],
  'pay.phone': ['Телефон (СБП)', 'Phone number (SBP)'],
  'pay.fixedAgreement': [
    'Сумма зафиксирована при принятии отклика. Чтобы изменить её, нужно отменить текущую договорённость и согласовать новую.',
    'The amount was fixed when you accepted the response. To change it, you have to give up this agreement and make a new one.',
  ],
  'pay.afterConfirm': [
    'После вашего подтверждения помощник получит уведомление с просьбой подтвердить получение',
    'Once you confirm, your helper is asked to confirm that the money has arrived',
  ],
  'pay.confirm': ['Перевёл, подтвердить', 'I have paid, confirm'],
  'pay.receipt': ['СБП перевод {amount} ₽ от {phone}', 'SBP transfer of {amount} ₽ from {phone}'],
  'pay.success': [
    'Оплата отмечена. Помощник получит уведомление для подтверждения.',
    'The payment is marked. The helper will be asked to confirm it.',
  ],
  'pay.successTitle': ['Оплата отмечена', 'Payment marked'],
  'pay.error': ['Не удалось отметить оплату', 'The payment could not be marked'],
  'share.title': ['Поделиться с друзьями', 'Share with friends'],
  'share.pickFriends': [
    'Выберите друзей, которым хотите отправить приглашение помочь:',
    'Choose the friends whom you want to ask for help:',
  ],
})
