import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.assistant', {
  dialogQuotaRemaining: ['Осталось ответов сегодня: {count}', 'Answers left today: {count}'],
  answerCutOff: [
    'Ответ оборвался, в нём не всё. Спросите короче или по частям.',
    'This answer was cut off and isn’t complete. Ask something shorter, or one part at a time.',
  ],
  answerEmpty: [
    'Помощник ничего не ответил. Спросите другими словами.',
    'The assistant didn’t answer. Try asking in a different way.',
  ],
  dialogAckPending: [
    'Ответ сохранён на устройстве. Подтверждение серверу ожидает связь и повторится при следующем открытии этого раздела.',
    'The answer is saved on this device. The service will be notified the next time you open this section with a connection.',
  ],
  dialogAckRejected: [
    'Сервер не принял точное подтверждение этой доставки. Автоматического повтора больше не будет.',
    'The service didn’t accept the confirmation that this answer arrived. It won’t be sent again automatically.',
  ],

  dialogNoSend: [
    'Сам этот экран ничего не отправляет: сообщение уйдёт, только если вы нажмёте «Отправить» на его карточке.',
    'Nothing is sent from this screen automatically: a message goes out only when you press “Send” below it.',
  ],
  dialogAcknowledge: ['Подтвердить просмотр и удалить копию', 'Mark as seen and delete copy'],
  dialogAcknowledging: ['Удаляем локальную копию…', 'Deleting the copy on this device…'],
})

export const caseTexts = defineTexts('cases.ai', {
  answerVersion: [
    'Черновик {id}, версия {version}. Это рекомендация по данным на момент запроса, без повторной проверки последующих изменений. Никакие действия за вас не выполнены.',
    'Draft {id}, version {version}. This advice is based on what you had written when you asked; later changes aren’t taken into account. No action has been taken on your behalf.',
  ],
})

export const reviewTexts = defineTexts('createRequest.ai', {
  reviewTitle: ['Проверьте и отредактируйте описание', 'Check and edit the description'],
  reviewHint: [
    'Помощник может ошибиться. Оставьте только то, что видите сами, и какая помощь нужна, а лишние советы удалите. Категорию вы выбираете в форме; она, цена и место не изменятся.',
    'The assistant can make mistakes. Keep only what you have seen yourself and what help you need, and delete any advice. You choose the type of problem in the form; the type, price and location won’t change.',
  ],
  reviewConfirm: [
    'Я проверил факты и оценку опасности. Это только описание, не опубликованная заявка.',
    'I have checked the facts and how serious the danger is. This is only a description, not a published request.',
  ],
  unconfirmed: [
    'Сначала отметьте, что проверили описание.',
    'First tick the box to confirm that you have checked the description.',
  ],
  tooShort: ['Опишите проблему: хотя бы 10 символов.', 'Describe the problem in 10 characters or more.'],
  apply: ['Вставить описание в форму', 'Add the description to the form'],
})
