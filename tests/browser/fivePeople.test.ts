/*
 * Plays one help request from its first offers to its cancelling, with Anna signed in twice and
 * Igor, Dmitry and Olga once each. The pages meet in the worker's local service: a step is taken
 * in one and then looked for in the others, mostly without loading them again. The order is fixed,
 * since the steps build on the state that earlier ones have left.
 */
import type { Page } from '@playwright/test'
import { connected } from './connected'
import { press } from './daySteps'
import { expect, test } from './fixtures'
import { guidance } from './map/mapSteps'
import { askForHelp, offerHelp } from './requestSteps'

/**
 * A new position replaces the whole old one, so the accuracy is given again there; left out,
 * Playwright would take 0.
 */
const accuracy = 8
test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 54.7265, longitude: 20.487, accuracy },
})

const main = (page: Page) => page.getByRole('main')

test('of five browsers on one request each says how it stands, and nobody drives for nothing', async ({
  openAs,
  service,
}) => {
  const id = await askForHelp(service, 'anna')
  // Both offers are in before a page opens, and make the 2 that the phone shows. Olga makes none,
  // so her page still has the form for a message.
  for (const helper of ['dmitry', 'igor'] as const) await offerHelp(service, helper, id)
  const [phone, desktop, igor, dmitry, olga] = await Promise.all([
    openAs('anna', '/my-chats'),
    openAs('anna', `/responses/${id}`),
    openAs('igor', '/map'),
    openAs('dmitry', '/my-responses'),
    openAs('olga', `/responses/${id}`),
  ])
  await desktop.setViewportSize({ width: 1280, height: 800 })
  for (const person of ['anna', 'igor', 'dmitry', 'olga'] as const) await connected(service, person)
  await expect(main(phone)).toContainText('2 отклика')
  await phone.getByRole('tab', { name: 'Заявки' }).click()
  await expect(main(dmitry)).toContainText('Ожидает')
  // This is never sent: she is still writing when the choice falls on Igor.
  await olga.getByLabel('Ваше сообщение автору заявки').fill('Могу помочь, если')

  // Anna chooses on the one device, and finds her helper on the other.
  await desktop.getByRole('article').filter({ hasText: 'Игорь' }).getByText('Принять помощь').click()
  await press(desktop, 'Принять')
  await expect(main(phone)).toContainText('Помощник выбран')
  await expect(phone.getByRole('link', { name: 'Открыть чат: Игорь Мельников' })).toBeVisible()
  await expect(main(dmitry)).toContainText('Отклонён')
  await expect(main(olga)).toContainText('Заявка уже не активна')

  // Igor drives, and comes nearer on every screen.
  await press(igor, 'Перейти в чат')
  await press(igor, 'Я еду')
  await expect(guidance(igor)).toContainText(/\d мин/)
  await expect(main(desktop)).toContainText('Помощник едет к вам')
  await phone.goto(`/responses/${id}`)
  await expect(main(phone)).toContainText('2,4 км')
  // The move is about 0.7 km south and 0.8 km east, 1.1 km in a line, which takes 2,4 down to 1,3.
  // Neither of Anna's pages is loaded again, so both have to hear of it.
  await igor.context().setGeolocation({ latitude: 54.72, longitude: 20.5, accuracy })
  await expect(main(phone)).toContainText('1,3 км')
  await expect(main(desktop)).toContainText('1,3 км')

  // She needs him no more.
  await phone.goto(`/my-requests?request=${id}`)
  await press(phone, 'Отменить')
  await phone.getByRole('radio', { name: 'Проблема решена' }).click()
  await press(phone, 'Подтвердить отмену')
  await expect(igor.getByRole('status').filter({ hasText: 'Заявка отменена' })).toContainText(
    'Проблема решена',
  )
  await expect(guidance(igor)).toBeHidden()
  await expect(main(phone)).toContainText('Отменена')
  await expect(main(desktop)).toContainText('Чат закрыт')
  await expect(main(olga)).toContainText('Отменена')
})
