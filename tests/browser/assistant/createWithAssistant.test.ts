/*
 * Takes a problem description proposed by the assistant into the form for a new request, starting
 * from the profile page and from the form itself. From the profile, the assistant's action leads
 * to the form with the text filled in; from the form, the text is reviewed, confirmed and then
 * applied. The tests that carry a text over to the end also ask the service for its state and
 * expect no request there. The last test changes the form after the answer was prepared, and the
 * answer then can't be applied.
 */
import type { Page } from '@playwright/test'
import { allowQuestions, answerOf, ask, assistantDialog, openAssistant } from '../assistantSteps'
import { expect, test } from '../fixtures'
import { openKeyboard } from '../phoneKeyboard'

const next = (page: Page) => page.getByRole('button', { name: 'Далее' })
const description = (page: Page) => page.getByRole('textbox', { name: 'Опишите проблему' })
const applied = (page: Page) => page.getByText('Описание вставлено. Проверьте категорию')
/**
 * Used as a pattern, so the field may hold more text around it.
 */
const proposedText = 'Сел аккумулятор, машина не заводится'

test('a request that the assistant proposes in the profile opens the form filled in', async ({
  openAs,
  service,
}) => {
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await openAssistant(page)
  await ask(page, 'Машина не заводится')
  await page.getByTestId('assistant-action-request-draft').click()

  await expect(page).toHaveURL('/create-request')
  await expect(description(page)).toHaveValue(new RegExp(proposedText))
  await expect(description(page)).toBeFocused()
  // A ratio of 1 asks for the whole notice within the viewport, while the description already has
  // the focus.
  await expect(applied(page)).toBeInViewport({ ratio: 1 })
  await next(page).click()
  await expect(page.getByLabel('Сумма, ₽')).toHaveValue('700')
  // The form is filled in and one step further, yet nothing has been created at the service.
  expect((await service.state()).requests).toEqual([])
})

test.describe('with a worker', () => {
  test.use({ serviceWorkers: 'allow' })

  test('the reload that it needs on a first visit takes no proposed request away', async ({
    page,
    signIn,
    service,
  }) => {
    await allowQuestions(service, 'anna')
    await signIn(page, 'anna')
    await page.goto('/profile')
    // The controller is null until a worker has taken the page over. Waiting for it puts the
    // dialog, the question and the step to the form after that moment.
    await page.waitForFunction(() => navigator.serviceWorker.controller)
    await openAssistant(page)
    await ask(page, 'Машина не заводится')
    await page.getByTestId('assistant-action-request-draft').click()
    await expect(description(page)).toHaveValue(new RegExp(proposedText))
  })
})

test('a description that somebody has read through takes its place in the form', async ({
  openAs,
  service,
}) => {
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/create-request')
  await page.getByRole('radio', { name: 'Прокол колеса' }).click()
  await next(page).click()
  await description(page).fill('Спустило заднее колесо')
  await page.getByRole('button', { name: 'Помочь описать проблему' }).click()
  await page.getByRole('button', { name: 'Подготовить описание с AI' }).click()
  await expect(assistantDialog(page)).toContainText('Вопрос по заявке')
  // The question goes out from here, after the dialog has named the request as its subject.
  await page.getByRole('button', { name: 'Отправить независимый запрос' }).click()

  await expect(page.getByTestId('assistant-request-apply')).toBeInViewport({ ratio: 1 })
  const review = page.getByTestId('assistant-request-description')
  // Edited before it is confirmed, so that the form must receive the reviewed text and not the one
  // first proposed.
  await review.fill('Спустило заднее колесо, домкрата нет')
  // Beside the keyboard it lies at the lower edge.
  await openKeyboard(page, 330)
  const confirm = page.getByTestId('assistant-request-confirm')
  await confirm.evaluate(tick => tick.scrollIntoView({ block: 'end' }))
  await confirm.check()
  await page.getByTestId('assistant-request-apply').click()
  await expect(assistantDialog(page)).toBeHidden()
  // An exact string: the reviewed text replaces what was typed into the form before, and isn't
  // added to it.
  await expect(description(page)).toHaveValue('Спустило заднее колесо, домкрата нет')
  await expect(description(page)).toBeFocused()
  await expect(applied(page)).toBeVisible()
  await expect(page.getByText('Согласие и настройки AI')).toBeHidden()
  expect((await service.state()).requests).toEqual([])
})

test('a description isn’t offered for a form that has changed since', async ({ openAs, service }) => {
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/create-request')
  await next(page).click()
  await page.getByRole('button', { name: 'Помочь описать проблему' }).click()
  await page.getByRole('button', { name: 'Подготовить описание с AI' }).click()
  await page.getByRole('button', { name: 'Отправить независимый запрос' }).click()
  // Shows that the description could be applied at first, so its absence further down comes from
  // the change to the form.
  await expect(page.getByTestId('assistant-request-apply')).toBeVisible()
  await page.keyboard.press('Escape')

  await description(page).fill('Уже вытекло всё масло')
  await page.getByRole('button', { name: /^Сохранённые ответы/ }).click()
  // The answer has to be there before the button's absence is checked. Otherwise the check would
  // pass on a dialog that has yet to show anything.
  await expect(answerOf(page)).toBeVisible()
  await expect(page.getByTestId('assistant-request-apply')).toBeHidden()
  await page.keyboard.press('Escape')
  await expect(description(page)).toHaveValue('Уже вытекло всё масло')
})
