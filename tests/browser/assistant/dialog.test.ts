/*
 * Drives the assistant's dialog as a person would: by keyboard, with long answers and long
 * conversations, with speech, with photos, without a connection and with a case that needs
 * consent. Each test sets up what the service allows, opens a page as Anna and then works through
 * the dialog. Where the past conversation matters for its length or its speech buttons, its reply
 * is replaced in the page. Where sending matters, the turns that the service has received are
 * counted, since the screen alone can't show that nothing was sent or that it was sent once.
 */
import type { Page } from '@playwright/test'
import { allowQuestions, answerOf, ask, lookAway, openAssistant, questionField } from '../assistantSteps'
import { expect, test } from '../fixtures'
import { steer } from '../keyboard'
import { layoutFlaws } from '../layoutFlaws'
import { openKeyboard } from '../phoneKeyboard'
import { take } from '../requestSteps'

const turn = { method: 'POST', path: '/api/v1/assistant/turn' } as const
/** The menu before it may still be leaving. */
const menuItem = (page: Page, name: string) => page.getByRole('menuitem', { name }).last()

/**
 * The file's type is taken from what the chooser's own method accepts, so a path will do as well
 * as a name, type and buffer made up in the test.
 */
async function choosePhoto(
  page: Page,
  file: Parameters<Awaited<ReturnType<typeof fileChooser>>['setFiles']>[0],
) {
  // The wait begins before the click and is awaited after it. Begun later, it could miss a chooser
  // that opens at once.
  const choosing = fileChooser(page)
  await page.getByRole('button', { name: 'Прикрепить фото' }).click()
  const chooser = await choosing
  // On Android the gallery is a screen of its own.
  await lookAway(page, true)
  // The file arrives while the page still counts as left, and the page is looked at again after
  // that. A dialog that gave up its state on being left would lose the photo here.
  await chooser.setFiles(file)
  await lookAway(page, false)
}
const fileChooser = (page: Page) => page.waitForEvent('filechooser')

test('the whole talk can be had by keyboard alone', { tag: '@desktop' }, async ({ openAs, service }) => {
  await allowQuestions(service, 'anna', { history_enabled: true })
  const page = await openAs('anna', '/profile')
  // Reading the clipboard back in the page needs this permission, and the check of the copied
  // answer relies on it.
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await openAssistant(page)
  const { write, press } = steer(page)
  await write('Вопрос AI-помощнику', 'Что проверить перед поездкой?')
  await page.keyboard.press('Enter')
  await expect(answerOf(page)).toBeVisible()
  await press('Скопировать ответ')
  await expect(page.getByRole('button', { name: 'Ответ скопирован' })).toBeFocused()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain('Давление в шинах')

  await press('Меню беседы')
  await expect(menuItem(page, 'Об отправке вопросов и памяти')).toBeFocused()
  await expect(menuItem(page, 'Забыть переписку')).toBeVisible()
  await page.keyboard.press('Escape')
  // One Escape closes the menu and hands the focus back to its button. The next one closes the
  // dialog and hands it to the button that opened it, so Enter can open it again without a search
  // for it.
  await expect(page.getByRole('button', { name: 'Меню беседы' })).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('button', { name: 'Спросить AI-помощника' })).toBeFocused()

  await page.keyboard.press('Enter')
  await expect(page.getByTestId('assistant-dialog-history-answer')).toBeVisible()
  await press('Меню беседы')
  await expect(menuItem(page, 'Сохранённые ответы (1)')).toBeFocused()
  // From the first item the arrow goes round to the last one, which is how the item for forgetting
  // is reached in one press.
  await page.keyboard.press('ArrowUp')
  await expect(menuItem(page, 'Забыть переписку')).toBeFocused()
  await page.keyboard.press('Enter')
  await press('Забыть переписку')
  await press('Подготовка к поездке')
  await expect(questionField(page)).toBeFocused()
  await expect(questionField(page)).toHaveValue(/^Что проверить/)
})

test('a very long answer is read from its question on, and keeps its place beside a keyboard and on a phone that is turned', async ({
  openAs,
  service,
}) => {
  // 900 paragraphs with five sentences each make the answer far longer than a screen, and their
  // numbers let one of them be found again.
  const parts = Array.from(
    { length: 900 },
    (_, part) => `Часть ${part}. ${'Проверьте уровень масла. '.repeat(5)}`,
  )
  await allowQuestions(service, 'anna')
  // The 2000 letters in front have no space to break at, so they would push the layout wider if it
  // didn't break them itself. The check for layout flaws comes while they are part of the answer.
  await service.assistantAnswers('anna', { text: ['Ы'.repeat(2000), ...parts].join('\n\n') })
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  await ask(page, 'Расскажи всё')
  await expect(answerOf(page)).toBeVisible()
  const question = page.getByText('Расскажи всё')
  // The question is still wholly in sight once the answer is there, so the view has not run on to
  // the answer's end.
  await expect(question).toBeInViewport({ ratio: 1 })
  expect(await page.evaluate(layoutFlaws)).toEqual([])

  const part = page.getByText('Часть 600.')
  await part.evaluate(element => element.scrollIntoView())
  // The changes are functions so that each is made in its turn, with the checks after it. They
  // build on one another: the last keyboard opens on the phone already turned. Part 600 was
  // scrolled to once, before the loop, and has to stay in view without any further help.
  for (const change of [
    () => openKeyboard(page, 300),
    () => openKeyboard(page, 0),
    () => page.setViewportSize({ width: 844, height: 390 }),
    () => openKeyboard(page, 200),
  ]) {
    await change()
    await expect(part).toBeInViewport()
    await expect(questionField(page)).toBeInViewport({ ratio: 1 })
  }

  await ask(page, 'А короче?')
  const latest = page.getByText('А короче?')
  await expect(latest).toBeInViewport({ ratio: 1 })
  // Waits for the answer to be complete, as one still arriving could move the feed again after the
  // scroll below.
  await expect(page.getByTestId('assistant-dialog-typing')).toBeHidden()
  await page.getByTestId('assistant-dialog-conversation').evaluate(feed => {
    // Only a person's own move lets go of what is held in sight.
    feed.dispatchEvent(new WheelEvent('wheel', { bubbles: true }))
    feed.scrollTo(0, 0)
  })
  await expect(latest).not.toBeInViewport()
  await page.getByRole('button', { name: 'К последнему ответу' }).click()
  await expect(latest).toBeInViewport({ ratio: 1 })
})

/** So many questions that Anna has asked before. */
async function remember(page: Page, count: number) {
  // Counted from 0, so 50 turns run from question 0 to question 49. The full stop matters for
  // finding them: without it, a search for question 3 would also match question 30.
  const turns = Array.from({ length: count }, (_, turn) => ({
    turnId: String(turn),
    question: `Вопрос ${turn}.`,
    answer: `Ответ ${turn}.`,
  }))
  // Has to be in place before the dialog is opened, or the dialog could load the conversation from
  // the service itself.
  await page.route('**/assistant/conversation', route => route.fulfill({ json: { assistant: { turns } } }))
}

test('a long conversation begins with its end, and goes on upwards while somebody scrolls', async ({
  openAs,
  service,
}) => {
  await allowQuestions(service, 'anna', { history_enabled: true })
  const page = await openAs('anna', '/profile')
  await remember(page, 50)
  await openAssistant(page)
  await expect(page.getByText('Вопрос 49.')).toBeInViewport()
  const feed = page.getByTestId('assistant-dialog-conversation')
  // Each question has to be attached before the scroll that brings it into view. So 30 must be
  // there from the start, 10 after one scroll to the top, and 0 after two. Question 49 was in view
  // first, which shows that the end came before the beginning.
  for (const first of [30, 10, 0]) {
    const question = page.getByText(`Вопрос ${first}.`)
    await expect(question).toBeAttached()
    // Scrolling to the very top shows the oldest question loaded so far, and is also what calls
    // for the ones before it.
    await feed.evaluate(element => element.scrollTo(0, 0))
    await expect(question).toBeInViewport()
  }
})

test('only the answer that is being read aloud can be silenced', async ({ openAs, service }) => {
  await allowQuestions(service, 'anna', { history_enabled: true })
  const page = await openAs('anna', '/profile')
  // Stands in for the browser's speech with a single flag: speaking sets it, cancelling clears it,
  // and nothing is heard. No speech ever ends by itself here, so the buttons change through
  // presses alone. The property is redefined because the browser's own can't be assigned.
  await page.evaluate(() => {
    let speaking = false
    Object.defineProperty(speechSynthesis, 'speaking', { get: () => speaking })
    speechSynthesis.speak = () => void (speaking = true)
    speechSynthesis.cancel = () => void (speaking = false)
  })
  await remember(page, 2)
  await openAssistant(page)
  const [first, second] = [0, 1].map(place => page.getByTestId('assistant-history-speak').nth(place))
  await first!.click()
  await expect(first!).toHaveAccessibleName(/Остановить чтение/)
  await expect(second!).toHaveAccessibleName(/Прочитать вслух/)
  // Pressed while the first answer is being read: the reading passes to the second, and the first
  // button offers to read again. The next press on the same button stops it, and then no button
  // offers to stop.
  await second!.click()
  await expect(first!).toHaveAccessibleName(/Прочитать вслух/)
  await second!.click()
  await expect(page.getByRole('button', { name: /Остановить чтение/ })).toHaveCount(0)
})

test('a photo goes with the question, and one that can’t be sent says why', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/415/)
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  await choosePhoto(page, { name: 'notes.txt', mimeType: 'text/plain', buffer: Buffer.from('no picture') })
  await expect(page.getByRole('alert')).toHaveText(/^Не удалось прикрепить фото/)
  await choosePhoto(page, 'public/icons/icon-512x512.png')
  await expect(page.getByText('icon-512x512.png')).toBeVisible()
  // A photo that is accepted clears the complaint about the one before it.
  await expect(page.getByRole('alert')).toBeHidden()
  await ask(page, 'Что это за лампочка?')
  await expect(answerOf(page)).toContainText('Фото получено')
  // The photo leaves the field together with its question, so it isn't attached to the next one.
  await expect(page.getByText('icon-512x512.png')).toBeHidden()
})

test('whoever loses the connection while writing goes on, and sends when it is back', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|API request failed/)
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  await questionField(page).pressSequentially('Загорелась лампа')
  await page.context().setOffline(true)
  await expect(page.getByText('Вопрос останется в поле ввода')).toBeVisible()
  // Pressed while offline, this must neither send the text nor empty the field. The rest is typed
  // straight after it, and the message shown at the end consists of both pieces.
  await questionField(page).press('Enter')
  await questionField(page).pressSequentially(' аккумулятора')
  await page.context().setOffline(false)
  // Wait for the page to notice the connection, since an Enter before that would be treated like
  // the one pressed offline.
  await expect(page.getByText('Вопрос останется в поле ввода')).toBeHidden()
  await questionField(page).press('Enter')
  await expect(page.getByText('Загорелась лампа аккумулятора')).toBeVisible()
  await expect(answerOf(page)).toBeVisible()
  // One turn in all: the Enter pressed offline was not kept back and sent later.
  expect(await service.countReceived(turn)).toBe(1)
})

test('nothing of a case is sent before its author has agreed', async ({ openAs, service }) => {
  await allowQuestions(service, 'anna')
  const facts = { kind: 'tow', description: 'Съехал в кювет', city: null, vehicle: null, danger_status: 'no' }
  await take(service, 'anna', '/cases', facts)
  const page = await openAs('anna', '/cases')
  await page.getByRole('link', { name: /Съехал в кювет/ }).click()
  await openAssistant(page)
  await questionField(page).press('Enter')
  const consent = page.getByRole('checkbox', { name: 'Передать AI версию 1 этого черновика' })
  await expect(consent).toBeFocused()
  // Counted once the consent has the focus, which shows that the page has dealt with the Enter.
  // Earlier, a count of 0 would prove nothing.
  expect(await service.countReceived(turn)).toBe(0)
  await consent.check()
  await questionField(page).press('Enter')
  await expect(page.getByTestId('assistant-case-source')).toContainText('версия 1')
})
