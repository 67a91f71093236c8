import type { Page } from '@playwright/test'
import { ask, assistantDialog } from './assistantSteps'
import { key } from './calls/callSteps'
import { afterALook } from './finger'
import { expect } from './fixtures'
import { guidance } from './map/mapSteps'
import type { TestService } from './service'

/* One day with Kivrel, step by step, as two people take it. Each step ends with what they see of it. */

/** Beside a list, the open entry has the same buttons as its row, and comes after it. */
export const press = (page: Page, name: string, how?: typeof afterALook) =>
  page.getByRole('button', { name, exact: true }).last().click(how)

/** The row by which whoever waits for help finds it, wherever they are. */
const ownRequest = (page: Page) => page.getByRole('link', { name: 'Ваша заявка' })

/** Looks up from the chat with the helper: every screen knows where they are, and leads back to them. */
async function findHelper(page: Page, where: string) {
  await press(page, 'Назад')
  await expect(ownRequest(page)).toContainText(where)
  await press(page, 'Заявки')
  await page.getByRole('link', { name: 'Мои заявки' }).click()
  await expect(page.getByRole('main').getByText(where)).toBeVisible()
  await page.getByRole('link', { name: 'Карта', exact: true }).click()
  await expect(ownRequest(page)).toContainText(where)
  await ownRequest(page).click()
  await expect(page).toHaveURL(/\/chat\//)
}

/** Whoever has lost sight of their helper presses SOS: no second driver sets out for nothing. */
export async function askOnceMore(page: Page) {
  await press(page, 'Назад')
  await page.getByRole('link', { name: 'SOS' }).click()
  await expect(page.getByRole('status').filter({ hasText: 'У вас уже есть заявка' })).toContainText(
    'Помощник выбран',
  )
  await page.getByRole('link', { name: 'Открыть', exact: true }).click()
  await expect(page).toHaveURL(/\/chat\//)
}

/** Somebody who has never been here reads what it is, and joins. Gives their id. */
export async function join(page: Page, service: TestService, person: Record<string, string>) {
  await page.goto('/')
  await page.getByRole('link', { name: 'Присоединиться к сообществу' }).first().click()
  for (const [label, text] of Object.entries(person)) {
    await page.getByLabel(label, { exact: true }).filter({ visible: true }).fill(text)
  }
  await page.getByRole('switch').click()
  await press(page, 'Создать аккаунт')
  await expect(page).toHaveURL('/dashboard')
  return (await service.state()).users.at(-1)!.id
}

/** Asks the assistant for the first time, and takes its draft of a request along. */
export async function askWhatToDo(page: Page, question: string) {
  await page.getByRole('link', { name: 'Спросить ИИ' }).click()
  await press(page, 'Разрешить всё')
  await page.getByRole('dialog').getByRole('button', { name: 'Разрешить всё' }).click()
  await expect(assistantDialog(page)).toBeVisible()
  await ask(page, question)
  await press(page, 'Заполнить заявку')
  await expect(page.getByLabel('Опишите проблему')).not.toHaveValue('')
}

/** From the description to the published request; the phone number is confirmed on the way. Gives its id. */
export async function callForHelp(page: Page, service: TestService, userId: string) {
  await press(page, 'Далее', afterALook)
  await press(page, 'Далее', afterALook)
  await press(page, 'Подтвердить телефон')
  // The bot in Telegram has heard it, and the page soon asks.
  await service.change('users', userId, { phone_verified: true, telegram_verified: true })
  await press(page, 'Создать заявку')
  await expect(ownRequest(page)).toContainText('Пока нет откликов')
  await page.getByRole('link', { name: 'Чаты', exact: true }).click()
  await expect(ownRequest(page)).toContainText('Пока нет откликов')
  return (await service.state()).requests.at(-1)!.id
}

/** On the page of a request. */
export async function offerToHelp(page: Page, message: string) {
  await page.getByLabel('Ваше сообщение автору заявки').fill(message)
  await press(page, 'Откликнуться')
  await expect(page).toHaveURL('/my-responses')
}

/** Wherever the news of an offer has reached them. What they say first stands there already. */
export async function acceptHelp(page: Page) {
  await press(page, 'Посмотреть')
  await press(page, 'Принять помощь')
  await page.getByRole('dialog').getByRole('button', { name: 'Принять', exact: true }).click()
  await expect(page).toHaveURL(/\/chat\//)
  await press(page, 'Отправить сообщение')
}

/** From their chat. */
export async function callTheOther(caller: Page, callee: Page) {
  await press(caller, 'Голосовой звонок')
  await key(callee, 'Ответить на').click()
  for (const page of [caller, callee]) await expect(page.getByText('Подключено').first()).toBeVisible()
  await key(callee, 'Завершить').click()
  await expect(key(caller, 'Завершить')).toBeHidden()
}

/** From the chat over the map back into the chat. */
export async function driveThere(
  helper: Page,
  requester: Page,
  place: { latitude: number; longitude: number },
) {
  await press(helper, 'Я еду')
  await expect(guidance(helper)).toContainText(/\d мин/)
  await expect(requester.getByText(/^\d+ мин/).first()).toBeVisible()
  await findHelper(requester, 'Помощник в пути')
  await helper.context().setGeolocation({ ...place, accuracy: 8 })
  await press(helper, 'Я на месте')
  await press(helper, 'Отлично', afterALook)
  await expect(requester.getByText('На месте').first()).toBeVisible()
}

/** The helper says that it is done, and the requester agrees and thanks. */
export async function finishHelp(helper: Page, requester: Page) {
  await press(requester, 'Назад')
  await expect(ownRequest(requester)).toContainText('Помощник на месте')
  await press(helper, 'Работа готова')
  await press(helper, 'Уведомить водителя')
  await expect(ownRequest(requester)).toContainText('Помощь отмечена выполненной')
  await ownRequest(requester).click()
  await expect(requester.getByText('Помощник отметил работу выполненной').first()).toBeVisible()
  await press(requester, 'Завершить')
  await requester.getByRole('dialog').getByRole('button', { name: 'Завершить', exact: true }).click()
  await rate(requester, 5)
}

export async function rate(page: Page, stars: number) {
  await press(page, `Оценка ${stars} из 5`)
  await press(page, 'Отправить')
  await expect(page.getByRole('dialog')).toBeHidden()
}

/** Both say in their chat that the money has gone from one to the other. */
export async function settle(payer: Page, receiver: Page) {
  await press(payer, 'Подтвердить оплату', afterALook)
  await expect(payer.getByText('Плательщик подтвердил')).toBeVisible()
  await press(receiver, 'Подтвердить получение')
  await expect(receiver.getByText('Сумма добавлена в ваш заработок')).toBeVisible()
}

/** Complains about somebody who has written in the open chat, and stays with the complaint. Gives its subject. */
export async function complainAbout(page: Page, name: string, message: string) {
  await page.getByRole('link', { name }).first().click()
  await press(page, 'Пожаловаться')
  await page.getByLabel('Что случилось').fill(message)
  await press(page, 'Отправить обращение')
  const subject = `Жалоба: ${name}`
  await page.getByRole('link', { name: subject }).click()
  return subject
}

/** An administrator comes to the desk, finds what somebody has written, answers and decides. */
export async function decide(page: Page, subject: string, answer: string) {
  await page.goto('/admin/support')
  await page.getByLabel('Имя пользователя или email').fill('admin')
  await page.getByLabel('Пароль', { exact: true }).fill('Kivrel-admin-2026')
  await press(page, 'Войти в панель')
  await page.getByRole('link', { name: subject }).click()
  await page.getByLabel('Ответ пользователю').fill(answer)
  await press(page, 'Отправить ответ')
  await expect(page.getByRole('listitem').filter({ hasText: answer })).toBeVisible()
  await page.getByLabel('Статус обращения').selectOption('Решено')
}
