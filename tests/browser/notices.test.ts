import { devices, type Page } from '@playwright/test'
import type { Pinia } from 'pinia'
import type { PersonKey } from '../../local-service/demo'
import { connected } from './connected'
import { expect, test } from './fixtures'
import { askForHelp, offerHelp, take } from './requestSteps'

// There the back action belongs to the application.
test.use({ userAgent: devices['Pixel 7'].userAgent })

const newResponse = (page: Page) => page.getByRole('dialog', { name: 'Новый отклик!' })

test('a response reaches whoever is signed in, on any screen', async ({ openAs, service }) => {
  const page = await openAs('anna', '/cases')
  for (const person of ['anna', 'olga'] as const) {
    if (person === 'olga') await changeSignIn(page, 'olga')
    await connected(service, person)
    const requestId = await askForHelp(service, person)
    await offerHelp(service, 'igor', requestId)
    await expect(newResponse(page)).toContainText('Игорь Мельников')
    await newResponse(page).getByRole('button', { name: 'Посмотреть' }).click()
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

  await page.evaluate(() => history.back())
  await expect(accepted).toBeHidden()
  await expect(newResponse(page)).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(newResponse(page)).toBeHidden()
  await expect(page).toHaveURL('/cases')
})
