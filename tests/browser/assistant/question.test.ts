/*
 * Follows a question from the field to its answer and on to what remains of it afterwards. The
 * service can be told to hold, cut or replace a reply, and the tests use this to put a reload, a
 * look away or a sign-out at a chosen moment. What the page shows is then compared with what the
 * service received or stored, and in two tests with what the device has kept. Faults are set
 * before the question is asked, because they have to meet its request.
 */
import type { Page } from '@playwright/test'
import {
  allowQuestions,
  answerOf,
  ask,
  assistantDialog,
  goToAssistant,
  lookAway,
  openAssistant,
  questionField,
} from '../assistantSteps'
import { expect, test } from '../fixtures'
import { keptOnDevice } from '../keptOnDevice'

const LOST = /ERR_|API request failed/ // replies that never arrive
const QUESTION = 'Не заводится машина'
const turn = { method: 'POST', path: '/api/v1/assistant/turn' } as const

/**
 * A plain string matches part of a button's name, regardless of case.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click()
const earlierAnswers = (page: Page) => page.getByTestId('assistant-dialog-history-answer')

test('a question gets its answer, which is shown until it has been seen, and never again', async ({
  openAs,
  service,
}) => {
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  await ask(page, QUESTION)
  await expect(answerOf(page)).toContainText('прикурить')
  await page.reload()
  await goToAssistant(page)

  await press(page, 'Сохранённые ответы (1)')
  await expect(answerOf(page)).toContainText('прикурить')
  // Until this confirmation the answer is kept and can be opened again after a reload. Afterwards
  // the copy is gone, which the second reload checks.
  await press(page, 'Подтвердить просмотр и удалить копию')
  await expect(questionField(page)).toBeVisible()
  await expect(answerOf(page)).toBeHidden()
  await page.reload()
  await goToAssistant(page)
  // Waits until the page is ready for use. Before that, the button for saved answers would be
  // missing anyway, and the check below would pass too early.
  await expect(page.getByRole('button', { name: 'Спросить AI-помощника' })).toBeEnabled()
  await expect(page.getByRole('button', { name: /Сохранённые ответы/ })).toBeHidden()
  // Neither reload has asked the question a second time.
  expect(await service.countReceived(turn)).toBe(1)
})

test('an answer whose reply was lost is found in the conversation', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(LOST)
  await allowQuestions(service, 'anna', { history_enabled: true })
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  // The service carries the turn out, but its reply is cut off on the way. So an answer exists
  // that the page has never received, and the kept history is where it can be found.
  await service.fault({ ...turn, run: true, cut: true })
  await ask(page, QUESTION)
  await expect(earlierAnswers(page)).toContainText('прикурить')
  await expect(questionField(page)).toHaveValue('')
  await expect(page.getByRole('alert')).toBeHidden()
  // A single turn shows that the answer was looked up and not asked for again.
  expect((await service.state()).assistantTurns).toHaveLength(1)
})

test('a question that fails stays in the field, and isn’t asked again by itself', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(LOST, /504/)
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  // In the first two cases no answer is made, in the third one is made but lost. History is off
  // here, so unlike in the test before, the page can't find that answer and has to report an
  // error.
  for (const [what, fault] of [
    ['it never arrives', { cut: true }],
    ['it is not answered in time', { status: 504, body: 'Gateway Time-out' }],
    ['its reply is lost', { run: true, cut: true }],
  ] as const) {
    await test.step(what, async () => {
      // Starts the count afresh, so that the 1 expected below stands for this case alone.
      await service.forgetReceived()
      await service.fault({ ...turn, ...fault })
      await ask(page, QUESTION)
      await expect(page.getByTestId('assistant-turn-error')).toBeVisible()
      await expect(questionField(page)).toHaveValue(QUESTION)
      expect(await service.countReceived(turn)).toBe(1)
    })
  }
})

test('an answer is read at once although the service can’t be told of it, and that is made up for', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(LOST)
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  const path = '/api/v1/assistant/delivery-acknowledgements'
  // Holds back the confirmation that the answer was delivered until the returned function is
  // called. The answer itself isn't affected and is shown meanwhile.
  const mend = await service.fault({ method: 'POST', path, hold: true, times: 0 })
  await ask(page, QUESTION)
  await expect(answerOf(page)).toContainText('прикурить')
  await expect(page.getByText('Подтверждение серверу ожидает связь')).toBeVisible()
  // The confirmation is still outstanding at this point, so it has to outlive the page that first
  // tried to send it.
  await page.reload()
  await goToAssistant(page)
  await mend()
  // Polled, because the page sends it again in its own time once the way is free.
  await expect.poll(async () => (await service.state()).assistantTurns[0]!.acknowledged).toBe(true)
})

test('whoever looks at something else finds their question in the field again', async ({
  openAs,
  service,
}) => {
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  const answer = await service.fault({ ...turn, hold: true })
  await ask(page, QUESTION)
  await expect(page.getByText('Kivrel AI думает…')).toBeVisible()
  await lookAway(page, true)
  await expect(assistantDialog(page)).toBeHidden()
  // Lets the reply through while the page is still left. It comes too late to be shown, and the
  // person returns to a notice and to their question.
  await answer()
  await lookAway(page, false)
  await expect(page.getByText('Ответ остановлен. Вопрос остался в поле ввода')).toBeFocused()
  await openAssistant(page)
  await expect(questionField(page)).toHaveValue(QUESTION)
})

test('an answer on screen is for whoever looks at it now, in one window', async ({ openAs, service }) => {
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  await ask(page, QUESTION)
  await expect(answerOf(page)).toBeVisible()

  // A second window in the same context shares the sign-in and the storage with the first, and so
  // sees the same saved answer.
  const other = await page.context().newPage()
  await other.goto('/profile')
  await goToAssistant(other)
  await press(other, 'Сохранённые ответы (1)')
  await expect(other.getByText('Ответ открыт в другом или прежнем окне')).toBeFocused()

  // Looking away takes the answer off the first screen. After that, the same press that was turned
  // down before opens it in the other window.
  await lookAway(page, true)
  await expect(answerOf(page)).toBeHidden()
  await press(other, 'Сохранённые ответы (1)')
  await expect(answerOf(other)).toBeVisible()
})

test('a forgotten conversation is gone from the service, the screen and the device', async ({
  openAs,
  service,
}) => {
  await allowQuestions(service, 'anna', { history_enabled: true })
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  await ask(page, QUESTION)
  await expect(answerOf(page)).toBeVisible()
  // The second question moves the first answer up among the earlier ones, so there is both an old
  // and a current answer to forget.
  await ask(page, 'Горит чек')
  await expect(earlierAnswers(page)).toContainText('прикурить')
  await expect(answerOf(page)).toContainText('остановитесь')

  await press(page, 'Меню беседы')
  await page.getByTestId('assistant-dialog-forget').click()
  // The dialog's title and its button share these words, and the last match is the button.
  await page.getByRole('dialog', { name: 'Забыть переписку' }).getByText('Забыть переписку').last().click()
  await expect(page.getByText('Чем помочь?')).toBeVisible()
  await expect(page.getByText(/прикурить|остановитесь/)).toHaveCount(0)
  await press(page, 'Закрыть диалог AI-помощника')
  await openAssistant(page)
  await expect(page.getByText('Чем помочь?')).toBeVisible()
  const { assistantTurns } = await service.state()
  // Both turns are still listed, but emptied: the result is null only if the question is missing
  // and the answer is null.
  expect(assistantTurns.map(({ question, answer }) => question ?? answer)).toEqual([null, null])
  expect(await keptOnDevice(page)).not.toMatch(/прикурить|остановитесь/)
})

test('an answer that comes after a sign-out stays on no device', async ({ openAs, service, allowErrors }) => {
  allowErrors(/401/)
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  // The service works the answer out at once and keeps the reply back, so that it can arrive after
  // the sign-out.
  const reply = await service.fault({ ...turn, run: true, hold: true })
  await ask(page, QUESTION)
  // Signing out before the service has the turn could stop the question itself, and no late answer
  // would come.
  await expect.poll(async () => (await service.state()).assistantTurns).toHaveLength(1)
  await page.evaluate("__appStores._s.get('auth').logout()")
  await expect(assistantDialog(page)).toBeHidden()
  await reply()
  // Whatever the late reply does, it does before this one.
  await page.evaluate(() => fetch('/api/v1/health'))
  // Looks for words from the answer and from the question, as neither may remain on the device.
  expect(await keptOnDevice(page)).not.toMatch(/прикурить|заводится/)
})
