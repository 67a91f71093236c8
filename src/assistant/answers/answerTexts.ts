import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.assistant', {
  dialogQuotaRemaining: ['Осталось ответов сегодня: {count}', 'Answers left today: {count}'],
  answerCutOff: [
    'Ответ оборвался, в нём не всё. Спросите короче или по частям.',
    'This answer breaks off and isn’t complete. Ask about less at a time.',
  ],
  answerEmpty: [
    'Помощник ничего не ответил. Спросите другими словами.',
    'The assistant has given no answer. Ask in other words.',
  ],
  dialogAckPending: [
    'Ответ сохранён на устройстве. Подтверждение серверу ожидает связь и повторится при следующем открытии этого раздела.',
    'The answer is saved on this device. The service will be told when there is a connection, the next time you come here.',
  ],
  dialogAckRejected: [
    'Сервер не принял точное подтверждение этой доставки. Автоматического повтора больше не будет.',
    'The service didn’t accept the confirmation that this answer has arrived. It won’t be repeated automatically.',
  ],

  dialogNoSend: [
    'Сам этот экран ничего не отправляет: сообщение уйдёт, только если вы нажмёте «Отправить» на его карточке.',
    'This screen sends nothing by itself: a message goes only when you press “Send” below it.',
  ],
  dialogAcknowledge: [
    'Подтвердить просмотр и удалить копию',
    'Confirm that I’ve seen it, and delete the copy',
  ],
  dialogAcknowledging: ['Удаляем локальную копию…', 'Deleting the copy on this device…'],
})

export const caseTexts = defineTexts('cases.ai', {
  answerVersion: [
    'Черновик {id}, версия {version}. Это рекомендация по данным на момент запроса, без повторной проверки последующих изменений. Никакие действия за вас не выполнены.',
    'Draft {id}, version {version}. This is advice on what you had written when you asked; later changes haven’t been looked at. Nothing has been done for you.',
  ],
})

export const reviewTexts = defineTexts('createRequest.ai', {
  reviewTitle: ['Проверьте и отредактируйте описание', 'Read and edit the description'],
  reviewHint: [
    'Помощник может ошибиться. Оставьте только то, что видите сами, и какая помощь нужна, а лишние советы удалите. Категорию вы выбираете в форме; она, цена и место не изменятся.',
    'The assistant can be wrong. Keep only what you have seen yourself and the help you need, and delete the advice. You choose the category in the form; it, the price and the place stay as they are.',
  ],
  reviewConfirm: [
    'Я проверил факты и оценку опасности. Это только описание, не опубликованная заявка.',
    'I have checked the facts and how dangerous it is. This is only a description, not a published request.',
  ],
  unconfirmed: [
    'Сначала отметьте, что проверили описание.',
    'First tick that you have checked the description.',
  ],
  tooShort: ['Опишите проблему: хотя бы 10 символов.', 'Describe the problem in 10 characters or more.'],
  apply: ['Вставить описание в форму', 'Put the description into the form'],
})
