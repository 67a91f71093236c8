import type { Page } from '@playwright/test'
import type { Pinia } from 'pinia'
import { ago, type PersonKey } from '../../local-service/demo'
import { connected } from './connected'
import { afterALook } from './finger'
import { expect, test } from './fixtures'
import { stopTime } from './letPass'
import { askForHelp, findHelper, offerHelp, take } from './requestSteps'
import type { TestService } from './service'

const newResponse = (page: Page) => page.getByRole('dialog', { name: 'Новый отклик!' })

test('a response reaches whoever is signed in, on any screen', async ({ openAs, service }) => {
  const page = await openAs('anna', '/cases')
  for (const person of ['anna', 'olga'] as const) {
    if (person === 'olga') await changeSignIn(page, 'olga')
    await connected(service, person)
    const requestId = await askForHelp(service, person)
    await offerHelp(service, 'igor', requestId)
    await expect(newResponse(page)).toContainText('Игорь Мельников')
    await newResponse(page).getByRole('button', { name: 'Посмотреть' }).click(afterALook)
    await expect(page).toHaveURL(`/responses/${requestId}`)
    await expect(newResponse(page)).toBeHidden()
  }
})

test('a notice goes as soon as it is no longer true, also when nobody could tell of it', async ({
  openAs,
  service,
}) => {
  const page = await openAs('anna', '/cases')
  await connected(service, 'anna')
  const requestId = await askForHelp(service, 'anna')
  const withdrawn = await offerHelp(service, 'igor', requestId)
  await expect(newResponse(page)).toBeVisible()
  await take(service, 'igor', `/responses/${withdrawn}/withdraw`, {}, 'DELETE')
  await expect(newResponse(page)).toBeHidden()

  await offerHelp(service, 'olga', requestId)
  await expect(newResponse(page)).toContainText('Ольга')
  await service.sockets('refuse', 'anna')
  await service.sockets('cut', 'anna')
  const chosen = await offerHelp(service, 'dmitry', requestId)
  await take(service, 'anna', `/responses/${chosen}/accept`)
  await service.sockets('accept', 'anna')
  await expect(newResponse(page)).toBeHidden()
})

test('who waits reads that their request has run out, also where nobody could tell of it', async ({
  openAs,
  service,
}) => {
  const page = await openAs('anna', '/cases', { asksOften: true })
  const isOver = page.getByText('Срок заявки истёк')
  await connected(service, 'anna')
  await service.emit('anna', 'notification', { type: 'request_expired' })
  await expect(isOver).toBeVisible()

  const requestId = await askForHelp(service, 'anna')
  await page.goto('/map')
  await expect(page.getByText('Ваша заявка')).toBeVisible()
  await service.sockets('refuse', 'anna')
  await service.sockets('cut', 'anna')
  await service.change('requests', requestId, { status: 'expired' })
  await expect(page.getByText('Ваша заявка')).toBeHidden()
  await expect(isOver).toBeVisible()
})

test('whoever is writing when their helper arrives is told, and goes on', async ({ openAs, service }) => {
  const { requestId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  const page = await openAs('anna', '/global-chat')
  await connected(service, 'anna')
  const message = page.getByRole('textbox')
  await message.fill('Кто знает хороший сервис?')
  await take(service, 'igor', `/help-requests/${requestId}/arrive`)
  const hasArrived = page.getByText('Игорь Мельников прибыл к вам')
  await expect(hasArrived).toBeVisible()
  await expect(message).toHaveValue('Кто знает хороший сервис?')
  await page.getByRole('button', { name: 'Назад' }).click(afterALook)
  await expect(hasArrived).toBeHidden()
})

/** Signs out and in again on the same page, without a reload. */
const changeSignIn = (page: Page, person: PersonKey) =>
  page.evaluate(async email => {
    const { __appStores } = window as unknown as { __appStores: Pinia }
    const auth = __appStores._s.get('auth')!
    await auth.logout()
    await auth.login({ login: email, password: 'Kivrel2026' })
  }, `${person}@kivrel.example`)

test('back and Escape close one dialog each, the accepted response first', async ({ openAs, service }) => {
  const page = await openAs('anna', '/cases')
  await connected(service, 'anna')
  const [own, olgas] = [await askForHelp(service, 'anna'), await askForHelp(service, 'olga')]
  const offer = await offerHelp(service, 'anna', olgas)

  await take(service, 'olga', `/responses/${offer}/accept`)
  const accepted = page.getByRole('dialog', { name: 'Ваш отклик принят!' })
  await expect(accepted).toContainText('Сел аккумулятор')
  await offerHelp(service, 'igor', own)
  await expect(newResponse(page)).toBeVisible()

  await accepted.getByRole('button', { name: 'Позже' }).click({ trial: true })
  await page.evaluate(() => history.back())
  await expect(accepted).toBeHidden()
  await expect(newResponse(page)).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(newResponse(page)).toBeHidden()
  await expect(page).toHaveURL('/cases')
})

const accepted = (page: Page) => page.getByRole('dialog', { name: 'Ваш отклик принят!' })
const later = (page: Page) => accepted(page).getByRole('button', { name: 'Позже' })

/** Igor is chosen by somebody, whose trouble is always the same. The newest offers are told first. */
async function choose(service: TestService, person: PersonKey, minutesAgo = 0) {
  const requestId = await askForHelp(service, person)
  const offer = await offerHelp(service, 'igor', requestId)
  await service.change('responses', offer, { created_at: ago(minutesAgo) })
  await take(service, person, `/responses/${offer}/accept`)
  return { requestId, offer }
}

test('whoever was chosen learns of each requester who waits, also without having heard it', async ({
  openAs,
  service,
}) => {
  const page = await openAs('igor', '/cases')
  await connected(service, 'igor')
  await choose(service, 'anna')
  await choose(service, 'olga')
  await expect(accepted(page)).toContainText('Ольга')
  await later(page).click()
  await expect(accepted(page)).toContainText('Анна')
  await later(page).click(afterALook)
  await expect(accepted(page)).toBeHidden()

  await service.sockets('refuse', 'igor')
  await service.sockets('cut', 'igor')
  const { requestId } = await choose(service, 'sergey', 30)
  await take(service, 'igor', `/help-requests/${(await choose(service, 'dmitry')).requestId}/start-route`)
  await service.sockets('accept', 'igor')
  await expect(accepted(page)).toContainText('Сергей')
  await page.reload()
  await expect(accepted(page), 'which nobody has closed yet').toContainText('Сергей')
  await accepted(page).getByRole('button', { name: 'Перейти в чат' }).click()
  await expect(page).toHaveURL(`/chat/${requestId}`)
})

test('who has read elsewhere that they were chosen is not told again on the way', async ({
  openAs,
  service,
}) => {
  const page = await openAs('igor', '/cases')
  await connected(service, 'igor')
  await service.sockets('refuse', 'igor')
  await service.sockets('cut', 'igor')
  type Chosen = Awaited<ReturnType<typeof choose>>
  const read = async (person: PersonKey, screen: (chosen: Chosen) => string) => {
    await page.goto(screen(await choose(service, person)))
    await expect(
      page
        .getByText(/Я еду|Принят/)
        .filter({ visible: true })
        .first(),
    ).toBeVisible()
  }
  await read('anna', ({ requestId }) => `/chat/${requestId}`)
  await read('sergey', ({ requestId }) => `/responses/${requestId}`)
  await read('dmitry', () => '/my-responses')
  await choose(service, 'olga', 30)
  await page.goto('/cases')
  await service.sockets('accept', 'igor')
  await expect(accepted(page)).toContainText('Ольга')
})

test('among their offers, people miss none that was accepted out of their sight', async ({
  openAs,
  service,
}) => {
  const chosen: { person: PersonKey; offer: string }[] = []
  for (const person of ['sergey', 'anna', 'olga', 'dmitry'] as const)
    chosen.push({ person, offer: await offerHelp(service, 'igor', await askForHelp(service, person)) })
  const accept = ({ person, offer }: (typeof chosen)[number]) =>
    take(service, person, `/responses/${offer}/accept`)
  const page = await openAs('igor', '/my-responses')
  await page.setViewportSize({ width: 390, height: 480 })
  await connected(service, 'igor')
  await expect(page.getByText('Сел аккумулятор')).toHaveCount(4)

  // One notice covers the other, and the list.
  await accept(chosen[3]!)
  await accept(chosen[2]!)
  await expect(accepted(page)).toContainText('Ольга')
  await accepted(page).getByRole('button', { name: 'Перейти в чат' }).click()
  await expect(accepted(page)).toContainText('Дмитрий')
  await later(page).click()
  await expect(accepted(page)).toBeHidden()

  await page.goto('/my-responses')
  await connected(service, 'igor')
  await expect(page.getByText('Сел аккумулятор')).toHaveCount(4)
  await service.sockets('refuse', 'igor')
  await service.sockets('cut', 'igor')
  await accept(chosen[0]!)
  await service.sockets('accept', 'igor')
  await expect(page.getByText('Заявитель ждёт вас')).toHaveCount(3)
  await page.goto('/cases')
  await expect(accepted(page)).toContainText('Сергей')
})

test('a notice takes no press that was meant for what it covers', async ({ page, signIn, service }) => {
  await signIn(page, 'igor')
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.clock.install()
  await page.goto('/cases')
  await connected(service, 'igor')
  for (const [person, name] of Object.entries({ anna: 'Анна', olga: 'Ольга' })) {
    await stopTime(page)
    await choose(service, person as PersonKey)
    await expect(accepted(page)).toContainText(name)
    // The second half of a double press comes when it takes presses again.
    for (const clickCount of [1, 2]) {
      await page.clock.runFor(300)
      const { x, y } = (await later(page).boundingBox())!
      await page.mouse.move(x + 10, y + 10)
      await page.mouse.down({ clickCount })
      await page.mouse.up({ clickCount })
    }
    await page.clock.resume()
    await later(page).click({ trial: true })
    await expect(accepted(page)).toContainText(name)
  }
})
