import type { Page } from '@playwright/test'
import { connected } from '../connected'
import { expect, test } from '../fixtures'
import { mapAtRest, pressPlace } from './mapSteps'

test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 54.709, longitude: 20.526, accuracy: 12 },
})

const lists = { method: 'GET', path: '/api/v1/map-events' } as const

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const press = (page: Page, name: string) => button(page, name).click()

test('a driver reports an accident with a photo, another one confirms it, and it leaves when it is over', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/status of 500|status: 500/)
  const igor = await openAs('igor', '/map')
  const anna = await openAs('anna', '/map')
  await connected(service, 'anna')

  await pressPlace(igor, { x: 300, y: 150 })
  await igor.getByRole('dialog').getByRole('button', { name: 'Добавить событие' }).click()
  await expect(igor.getByText('Выбрано на карте')).toBeVisible()
  await igor.getByRole('radio', { name: 'Своё' }).click()
  await expect(igor.getByLabel('Название')).toBeInViewport({ ratio: 1 })
  await igor.getByLabel('Название').fill('Авария у моста')
  await igor.getByRole('radio', { name: 'Фото' }).click()
  await expect(button(igor, 'Загрузить')).toBeInViewport({ ratio: 1 })
  const gallery = igor.waitForEvent('filechooser')
  await press(igor, 'Загрузить')
  await (await gallery).setFiles('public/icons/icon-512x512.png')
  await igor.getByLabel('Описание события').fill('Стоит без света')
  await press(igor, 'Добавить на карту')
  await expect(igor.getByText('Событие добавлено на карту')).toBeVisible()

  await press(anna, 'Авария у моста')
  const event = anna.getByRole('dialog')
  await expect(event).toContainText('Стоит без света')
  await event.getByRole('button', { name: 'Открыть фото' }).click()
  await expect(anna.getByRole('img', { name: 'Изображение события' })).toBeVisible()
  await anna.keyboard.press('Escape')
  await event.getByRole('button', { name: 'Подтвердить' }).click()
  await event.getByLabel('Написать комментарий').fill('Ещё стоит')
  await anna.keyboard.press('Enter')
  await expect(event.getByRole('listitem')).toContainText('Ещё стоит')
  await expect(button(igor, 'Авария у моста, подтвердили: 1')).toBeVisible()

  // Its time is over soon, and from now on nothing can be loaded any more.
  const [reported] = (await service.state()).mapEvents
  await service.change('mapEvents', reported!.id, { expires_at: new Date(Date.now() + 3000).toISOString() })
  const renewed = [anna, igor].map(async page => (await page.waitForRequest(`**${lists.path}?*`)).response())
  await service.emit('all', 'mapEvent:deleted')
  await Promise.all(renewed)
  await service.fault({ ...lists, status: 500, times: 0 })
  await expect(event).toBeHidden()
  await expect(button(anna, 'Авария у моста, подтвердили: 1')).toBeHidden()
  await expect(button(igor, 'Авария у моста, подтвердили: 1')).toBeHidden()
})

test('the road is reported and read by keyboard, and stays on a map that can’t be renewed', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/status of 500|status: 500/, /ERR_INVALID_HTTP_RESPONSE|ERR_NETWORK/)
  const page = await openAs('igor', '/map')
  await connected(service, 'igor')
  await button(page, 'Добавить событие').focus()
  await page.keyboard.press('Enter')
  await page.getByRole('radio', { name: 'ДТП' }).focus()
  await page.keyboard.press('ArrowRight')
  await expect(page.getByRole('radio', { name: 'Пробка' })).toBeChecked()
  await button(page, 'Выбрать на карте').focus()
  await page.keyboard.press('Enter')
  await expect(page.getByText('Или стрелками, затем Enter')).toBeVisible()
  await page.keyboard.press('Enter')
  await expect(page.getByText('Выбрано на карте')).toBeVisible()

  // The answer is lost: whoever sends the report again has reported one jam, not two.
  await service.fault({ method: 'POST', path: lists.path, run: true, cut: true })
  await button(page, 'Добавить на карту').focus()
  await page.keyboard.press('Enter')
  await expect(page.getByText('Событие не добавлено')).toBeVisible()
  await page.keyboard.press('Enter')
  await expect(page.getByText('Событие добавлено на карту')).toBeVisible()
  expect((await service.state()).mapEvents).toHaveLength(1)

  const pin = button(page, 'Пробка')
  await expect(pin).toBeVisible()
  await service.fault({ ...lists, status: 500, times: 0 })
  await service.forgetReceived()
  await service.emit('all', 'mapEvent:created')
  await expect.poll(() => service.countReceived(lists)).toBeGreaterThan(0)

  await pin.focus()
  await page.keyboard.press('Enter')
  const event = page.getByRole('dialog')
  await expect(event).toContainText('только что')
  await expect(event).toContainText('Пока нет комментариев')
  await event.getByRole('button', { name: 'Удалить' }).press('Enter')
  await page
    .getByRole('dialog', { name: 'Удалить это событие?' })
    .getByRole('button', { name: 'Удалить' })
    .press('Enter')
  await expect(pin).toBeHidden()
})

test('an accident is reported where the driver has seen it, however far they are by then', async ({
  openAs,
  service,
}) => {
  const igor = await openAs('igor', '/map')
  await mapAtRest(igor)
  await press(igor, 'Добавить событие')
  await igor.getByRole('radio', { name: 'ДТП' }).click()
  const place = () => igor.locator('.own-point').boundingBox()
  const before = await place()
  await igor.context().setGeolocation({ latitude: 54.72, longitude: 20.526, accuracy: 12 })
  await expect.poll(place).not.toEqual(before)
  await press(igor, 'Добавить на карту')
  await expect(igor.getByText('Событие добавлено на карту')).toBeVisible()
  expect((await service.state()).mapEvents).toMatchObject([{ latitude: 54.709, longitude: 20.526 }])
})

test('on a phone on its side the kind leads to the button, also in a report begun before', async ({
  openAs,
}) => {
  const page = await openAs('igor', '/map')
  await page.setViewportSize({ width: 667, height: 375 })
  for (const report of ['new', 'begun before']) {
    await press(page, 'Добавить событие')
    // The second press would meet the button there, and tell everybody.
    await page.getByRole('radio', { name: 'Ремонт' }).dblclick()
    await expect(button(page, 'Добавить на карту'), report).toBeInViewport({ ratio: 1 })
    await press(page, 'Отмена')
  }
})

test('whoever comes near sees where there is fuel', async ({ openAs, service }) => {
  await service.reset('demo')
  const page = await openAs('anna', '/map?lat=54.709&lng=20.526&zoom=13')
  const station = button(page, 'Маяк')
  await station.press('Enter')
  const card = page.getByRole('region', { name: 'Маяк' })
  await expect(card).toContainText('АИ-92 · АИ-95 · ДТ')
  await expect(card).toContainText('Водители сообщают об очереди.')

  // From afar there are no stations, and whoever comes near again finds no card that has opened by itself.
  await press(page, 'Отдалить')
  await expect(station).toBeHidden()
  await press(page, 'Приблизить')
  await expect(station).toBeVisible()
  await expect(card).toBeHidden()

  // A key still presses after the map was dragged.
  const { x, y } = (await page.locator('#osm-map').boundingBox())!
  await page.mouse.move(x + 60, y + 60)
  await page.mouse.down()
  await page.mouse.move(x + 60, y + 90, { steps: 3 })
  await page.mouse.up()
  await station.press('Enter')
  await expect(card).toBeVisible()

  // Whoever is to point at a place sees all of the map.
  await press(page, 'Добавить событие')
  await press(page, 'Выбрать на карте')
  await expect(page.getByText('Нажмите на карту')).toBeVisible()
  await expect(card).toBeHidden()
})
