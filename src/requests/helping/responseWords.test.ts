import { expect, it } from 'vitest'
import type { MyResponse } from './myResponsesContract'
import { dueText, standingOf } from './responseWords'

const [PAID, UNRATED] = [{ payment_confirmed: true }, { userHasRated: false }]
const DONE = { en_route: true, notified_helper_arrived: true, helper_marked_done: true }

it.each([
  ['Ожидает', 'pending', 'active', {}, {}],
  ['Истекла', 'pending', 'expired', {}, {}],
  ['Отклонён', 'rejected', 'completed', {}, {}],
  ['Заявитель ждёт вас', 'accepted', 'accepted', {}, {}],
  ['Ждём подтверждения', 'accepted', 'in_progress', DONE, {}],
  ['Отменена', 'accepted', 'cancelled', {}, {}],
  ['Завершена', 'accepted', 'completed', DONE, {}],
  ['Оцените заявителя', 'accepted', 'completed', UNRATED, {}],
  ['Проверьте оплату', 'accepted', 'completed', UNRATED, { pendingPaymentId: '1' }],
  ['Оплачено, оцените', 'accepted', 'completed', UNRATED, PAID],
  ['Оплата подтверждена', 'accepted', 'completed', DONE, PAID],
])(
  'says “%s” of an offer that is %s to a request that is %s',
  (words, status, requestStatus, request, more) => {
    const response = { status, helpRequest: { status: requestStatus, ...request }, ...more } as MyResponse
    expect(dueText(response) ?? standingOf(response).text).toBe(words)
  },
)
