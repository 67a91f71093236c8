import type { Page } from '@playwright/test'
import { idOf } from '../../../local-service/demo'
import { connected } from '../connected'
import { putFinger } from '../finger'
import { expect, test } from '../fixtures'
import { askForHelp, offerHelp } from '../requestSteps'

const heading = (page: Page) => page.getByRole('main').getByRole('status').first()
const bell = (page: Page) => page.getByRole('button', { name: /^Открыть уведомления/ })
const rows = (page: Page) => page.getByRole('main').getByRole('listitem')
const row = (page: Page, title: string) => rows(page).filter({ hasText: title })

async function expectUnread(page: Page, count: number, inWords: string) {
  await expect(heading(page)).toHaveText(inWords)
  await expect(bell(page)).toHaveAccessibleName(
    ['Открыть уведомления', count && `${count} непрочитанн${count === 1 ? 'ое' : 'ых'}`]
      .filter(Boolean)
      .join(': '),
  )
}

test('what is opened, deleted and marked on the page is so in the bell, too @desktop', async ({
  openAs,
  service,
}) => {
  await service.reset('demo')
  const { notifications } = await service.state()
  const missed = notifications.find(
    ({ user_id, type }) => user_id === idOf('anna') && type === 'call_missed',
  )!
  await service.change('notifications', missed.id, { is_read: false })
  const anna = await openAs('anna', '/notifications')
  await expectUnread(anna, 2, '2 непрочитанных уведомления')
  await expect(anna.getByText('Спасибо, что вы рядом!'), 'what can be read nowhere else').toBeVisible()

  await connected(service, 'anna')
  const requestId = await askForHelp(service, 'anna')
  await offerHelp(service, 'igor', requestId)
  await anna.getByRole('dialog').getByRole('button', { name: 'Позже' }).click()
  await expectUnread(anna, 3, '3 непрочитанных уведомления')

  await row(anna, 'Новый отклик').getByRole('button', { name: 'Новый отклик' }).first().click()
  await expect(anna).toHaveURL(`/responses/${requestId}`)
  await anna.goBack()
  await expectUnread(anna, 2, '2 непрочитанных уведомления')

  await row(anna, 'Пропущенный звонок').getByRole('button', { name: 'Удалить' }).click()
  await expect(row(anna, 'Пропущенный звонок')).toHaveCount(0)
  await expectUnread(anna, 1, '1 непрочитанное уведомление')

  await anna.getByRole('button', { name: 'Прочитать все' }).click()
  await expectUnread(anna, 0, 'Все прочитаны')
})

test('three rows that are swiped away one after the other all go', async ({ openAs, service }) => {
  await service.reset('longChat', 10)
  const held = async () => {
    const { notifications } = await service.state()
    return notifications.filter(({ user_id }) => user_id === idOf('anna')).length
  }
  const before = await held()
  const page = await openAs('anna', '/notifications')
  await expect(rows(page)).toHaveCount(20)
  const confirm = await service.fault({
    method: 'DELETE',
    path: '/api/v1/notifications/*',
    hold: true,
    times: 0,
  })

  const gone: string[] = []
  for (let swiped = 0; swiped < 3; swiped++) {
    const first = rows(page).first()
    const remove = first.getByRole('button', { name: /^Удалить/ })
    gone.push((await first.innerText()).replace(/\s+/g, ' '))
    const { x, y } = (await remove.boundingBox())!
    const finger = await putFinger(page, x - 40, y + 20)
    await finger.slideLeft(150)
    await finger.lift()
    await expect(rows(page).first()).not.toHaveText(gone.at(-1)!, { useInnerText: true })
  }
  expect(await held(), 'nothing is confirmed yet').toBe(before)
  await confirm()
  await expect.poll(held).toBe(before - 3)
  await expect(rows(page), 'what follows moves up').toHaveCount(20)
})

test('whoever has read on to the third page stays there', async ({ openAs, service, allowErrors }) => {
  allowErrors(/ERR_|API request failed|500/)
  await service.reset('longChat', 10)
  // The live connection brings the list anew by itself: then nobody could ask for the rest again.
  await service.sockets('refuse', 'anna', 'busy')
  const page = await openAs('anna', '/notifications')
  const more = page.getByRole('button', { name: 'Загрузить ещё' })
  await expect(more).toBeVisible()
  const lastDay = page.getByRole('main').getByRole('heading', { level: 2 }).last()
  await expect(lastDay, 'nobody knows yet how many there are').not.toContainText(/\(\d+\)/)
  await more.click()
  await expect(rows(page)).toHaveCount(40)

  const mended = await service.fault({ path: '/api/v1/notifications', status: 500, times: 0 })
  await more.click()
  await expect(page.getByText('Не удалось загрузить продолжение списка')).toBeVisible()
  await expect(rows(page)).toHaveCount(40)
  await mended()
  await page.getByRole('button', { name: 'Повторить' }).click()
  const all = 48
  await expect(rows(page)).toHaveCount(all)

  await service.forgetReceived()
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  await expect
    .poll(() => service.countReceived({ method: 'GET', path: '/api/v1/notifications' }))
    .toBeGreaterThan(2)
  await expect(rows(page)).toHaveCount(all)

  const old = row(page, 'Новый уровень').last()
  await old.getByRole('button').first().click()
  await expect(page).toHaveURL('/profile')
  await page.goBack()
  await expect(rows(page)).toHaveCount(all)
  await expect(old).toBeInViewport()
})
