import type { Page } from '@playwright/test'
import { idOf } from '../../../local-service/demo'
import { allowQuestions, answerOf, ask, lookAway, openAssistant, questionField } from '../assistantSteps'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

/** Anna reads an answer that proposes a step of this kind. */
async function readProposal(page: Page, service: TestService, kind: string) {
  await service.assistantAnswers('anna', { proposals: [kind] })
  if (!page.url().endsWith('/profile')) await page.goto('/profile')
  await openAssistant(page)
  await ask(page, 'Что дальше?')
}

test('the next step is taken when its button is pressed, and the answer is done with', async ({
  openAs,
  service,
}) => {
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await page.context().grantPermissions(['microphone'])

  await readProposal(page, service, 'ui.open_screen')
  await press(page, 'Открыть: Мои заявки')
  await expect(page).toHaveURL('/my-requests')

  await readProposal(page, service, 'help_request.create_draft')
  await press(page, 'Заполнить заявку')
  await expect(page).toHaveURL('/create-request')
  await expect(page.getByLabel('Опишите проблему')).toHaveValue(/Сел аккумулятор/)

  await readProposal(page, service, 'navigation.start')
  await press(page, 'Открыть навигатор')
  await expect(page.getByLabel('Адрес или место')).toHaveValue('Аэропорт Храброво')

  await readProposal(page, service, 'call.start')
  const call = page.waitForRequest('**/calls/initiate')
  await press(page, 'Позвонить: Игорь Мельников')
  expect((await call).postDataJSON()).toMatchObject({ targetUserId: idOf('igor'), callType: 'audio' })
  await press(page, 'Завершить звонок')

  await readProposal(page, service, 'phone.emergency_call')
  const browser = await page.context().newCDPSession(page)
  await browser.send('Page.enable')
  const dialled = new Promise<string>(resolve =>
    browser.on('Page.frameRequestedNavigation', ({ url }) => resolve(url)),
  )
  await press(page, 'Набрать 112 — единая служба спасения')
  expect(await dialled).toBe('tel:112')
  // Whoever comes back from the call goes on reading what to do, and can call again after the next question.
  await lookAway(page, true)
  await expect(answerOf(page)).toBeHidden()
  await lookAway(page, false)
  await expect(answerOf(page)).toBeVisible()
  await questionField(page).fill('Он не дышит?')
  // The browser asks by itself whether it may dial, and holds all presses in the page back meanwhile.
  await page.getByRole('button', { name: 'Отправить независимый запрос' }).dispatchEvent('click')
  await expect(questionField(page)).toHaveValue('')
  await expect(page.getByTestId('assistant-dialog-question')).toHaveText('Что дальше?')
  await expect(page.getByRole('button', { name: 'Набрать 112' })).toBeVisible()
})

test('a proposed message is sent once, and waits in its chat where the line is dead', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|API request failed/)
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  const messages = { method: 'POST', path: '/api/v1/chats/*/messages' } as const

  await readProposal(page, service, 'chat.send_message')
  await service.fault({ ...messages, run: true, cut: true })
  await press(page, 'Отправить')
  await expect(page.getByText('Получатель: Игорь Мельников.')).toBeVisible()
  expect((await service.state()).messages).toHaveLength(1)

  const mend = await service.fault({ ...messages, cut: true, times: 0 })
  await readProposal(page, service, 'chat.send_message')
  await press(page, 'Отправить')
  await expect(page.getByText('Не удалось отправить сообщение для Игорь Мельников.')).toBeVisible()
  await mend()
  const [chat] = (await service.state()).chats
  await page.evaluate(`__appRouter.push('/direct-chat/${chat!.id}')`)
  await expect(page.getByRole('textbox')).toHaveValue('Здравствуйте! Нужна помощь с машиной.')
})
