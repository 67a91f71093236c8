import type { Page } from '@playwright/test'
import { idOf } from '../../../local-service/demo'
import { dial } from '../calls/callSteps'
import { connected } from '../connected'
import { putFinger } from '../finger'
import { expect, test } from '../fixtures'
import { heardNotes } from '../heardNotes'
import { askForHelp, take } from '../requestSteps'
import { workerReady } from '../workerReady'

const saving = { method: 'PATCH', path: '/api/v1/auth/profile' } as const

const setting = (page: Page, name: string) => page.getByRole('switch', { name })
const toast = (page: Page, text: string) => page.getByRole('region', { name: 'Уведомления' }).getByText(text)

test('a setting shows at once on a bad line, is saved once, and goes back with a word when it is refused', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/500/)
  const page = await openAs('igor', '/profile')
  const sound = setting(page, 'Звук уведомлений')
  const answer = await service.fault({ ...saving, hold: true, run: true })
  await sound.click()
  await expect(sound).not.toBeChecked()
  await answer()
  await expect.poll(() => service.user('igor')).toMatchObject({ notify_sound: false })
  expect(await service.countReceived(saving)).toBe(1)

  await service.forgetReceived()
  const refuse = await service.fault({ ...saving, hold: true, status: 500, body: {} })
  await sound.click()
  await expect(sound).toBeChecked()
  await expect.poll(() => service.countReceived(saving)).toBe(1)
  await refuse()
  await expect(toast(page, 'Настройка не сохранена')).toBeVisible()
  await expect(sound).not.toBeChecked()

  const calls = setting(page, 'Разрешить входящие звонки')
  await service.fault({ ...saving, status: 500, body: {} })
  await calls.click()
  await expect(toast(page, 'Проверьте соединение и попробуйте ещё раз.')).toBeVisible()
  await expect(calls).toBeChecked()
})

test('whoever presses the way to another part changes no setting that lies under it', async ({ openAs }) => {
  const page = await openAs('igor', '/profile')
  const calls = setting(page, 'Разрешить входящие звонки')
  const parts = page.getByRole('navigation', { name: 'Разделы профиля' })
  await calls.scrollIntoViewIfNeeded()
  const far = (await calls.boundingBox())!.y - (await parts.boundingBox())!.y
  await page.locator('.route-viewport').evaluate((frame, far) => (frame.scrollTop += far), far)
  const { x, y } = (await calls.boundingBox())!
  expect(y).toBeCloseTo((await parts.boundingBox())!.y, -1)
  await page.mouse.click(x + 26, y + 16)
  await expect(calls).toBeChecked()
})

test('settings changed one after the other all hold, although the screen is left at once', async ({
  openAs,
  service,
}) => {
  const page = await openAs('igor', '/profile')
  const names = ['Почтовая сводка', 'Разрешить входящие звонки', 'Включать камеру при видеозвонке']
  const answer = await service.fault({ ...saving, hold: true, run: true })
  for (const name of names) await setting(page, name).click()
  await page.getByRole('link', { name: 'Главная', exact: true }).click()
  await expect(page).toHaveURL(/dashboard/)
  await answer()
  await expect
    .poll(() => service.user('igor'))
    .toMatchObject({ notify_email_digest: true, allow_calls: false, default_camera_enabled: false })

  await page.getByRole('link', { name: 'Профиль' }).first().click()
  await expect(setting(page, names[0]!)).toBeChecked()
  await expect(setting(page, names[1]!)).not.toBeChecked()
})

test('whoever has switched off new requests and messages hears neither, and else each once', async ({
  openAs,
  service,
}) => {
  const page = await openAs('igor', '/profile')
  // Where the bell is, which tells of every notification.
  await page.setViewportSize({ width: 1280, height: 800 })
  await connected(service, 'igor')
  const notes = await heardNotes(page)
  const { data: chat } = await take(service, 'anna', '/chats', { participantId: idOf('igor') })
  async function want(isOn: boolean) {
    for (const name of ['Уведомления о новых заявках', 'Уведомления о сообщениях'])
      await setting(page, name).click()
    await page.waitForFunction(wanted => JSON.parse(localStorage.user).notify_messages === wanted, isOn)
  }

  await want(false)
  await askForHelp(service, 'olga')
  await take(service, 'anna', `/chats/${chat.id}/messages`, { content: 'Привет!' })
  await expect(page.getByRole('button', { name: /^Открыть уведомления: / })).toBeVisible()
  await want(true)
  await askForHelp(service, 'sergey')
  await expect.poll(notes, 'a new request').toEqual([1047, 1319])
  await take(service, 'anna', `/chats/${chat.id}/messages`, { content: 'Ты где?' })
  await expect.poll(notes, 'then a message').toEqual([1047, 1319, 880, 1047])
})

test('the radius follows the finger, whatever the service says meanwhile, and is saved when it is let go', async ({
  openAs,
  service,
}) => {
  const page = await openAs('igor', '/profile')
  const answer = await service.fault({ ...saving, hold: true, run: true })
  const sound = setting(page, 'Звук уведомлений')
  await sound.click()
  await expect.poll(() => service.user('igor')).toMatchObject({ notify_sound: false })
  const slider = page.getByRole('slider', { name: 'Радиус помощи' })
  await slider.scrollIntoViewIfNeeded()
  const { x, y, width, height } = (await slider.boundingBox())!
  await page.mouse.move(x + width / 4, y + height / 2)
  await page.mouse.down()
  await page.mouse.move(x + width / 2, y + height / 2, { steps: 5 })
  await answer()
  await page.waitForFunction(() => JSON.parse(localStorage.user).notify_sound === false)
  await expect(slider).toHaveValue('255')
  expect(await service.user('igor')).toMatchObject({ help_radius_km: 10 })
  await page.mouse.up()
  await expect.poll(() => service.user('igor')).toMatchObject({ help_radius_km: 255 })
  await page.reload()
  await expect(slider).toHaveValue('255')
})

test('the radius stays when the page is scrolled from it', async ({ openAs, service }) => {
  const page = await openAs('igor', '/profile')
  const slider = page.getByRole('slider', { name: 'Радиус помощи' })
  const { x, y, width, height } = (await slider.boundingBox())!
  const finger = await putFinger(page, x + width / 2, y + height / 2)
  await finger.slideUp(150)
  await finger.lift()
  await expect.poll(async () => (await slider.boundingBox())!.y).toBeLessThan(y - 50)
  await expect(slider).toHaveValue('10')
  expect(await service.countReceived(saving)).toBe(0)
})

test('the year of a car can be left out, but not be just anything', async ({ openAs, service }) => {
  await service.change('users', idOf('igor'), { car_type: null })
  const page = await openAs('igor', '/profile')
  await page.getByRole('button', { name: 'Редактировать: Мой автомобиль' }).click()
  const dialog = page.getByRole('dialog', { name: 'Мой автомобиль' })
  const year = dialog.getByLabel('Год')
  await year.fill('1001')
  await dialog.getByRole('button', { name: 'Сохранить' }).click()
  await expect(year).toBeFocused()
  await expect(dialog.getByText(/^От 1886 до 2/)).toBeVisible()
  await year.fill('')
  await dialog.getByLabel('Госномер').fill('А123АА39')
  await dialog.getByRole('button', { name: 'Сохранить' }).click()
  await expect(dialog).toBeHidden()
  await expect(page.getByText('А123АА39')).toBeVisible()
  // Nobody chooses the type that stands there from the beginning.
  const car = { car_year: null, car_number: 'А123АА39', car_type: 'sedan' }
  expect(await service.user('igor')).toMatchObject(car)
})

test('a form saves what was corrected in it, and leaves what was changed on another device meanwhile', async ({
  openAs,
  service,
}) => {
  const page = await openAs('anna', '/profile')
  const save = page.getByRole('button', { name: 'Сохранить' })
  const forms = [
    {
      edit: page.getByRole('button', { name: 'Редактировать профиль' }),
      saved: 'Профиль обновлён',
      elsewhere: { full_name: 'Анна Лебедева' },
      correct: () => page.getByRole('textbox', { name: 'Телефон' }).fill('8 900 555-12-34'),
      here: { phone: '+79005551234' },
    },
    {
      edit: page.getByRole('button', { name: 'Редактировать: Мой автомобиль' }),
      saved: 'Информация об авто сохранена',
      elsewhere: { car_model: 'Creta', car_type: 'suv' },
      correct: () => page.getByRole('textbox', { name: 'Цвет' }).fill('синий'),
      here: { car_color: 'синий' },
    },
    {
      edit: page.getByRole('button', { name: 'Редактировать: Навыки и оборудование' }),
      saved: 'Навыки и оборудование сохранены',
      elsewhere: { has_tools: true },
      correct: () => setting(page, 'Есть компрессор').click(),
      here: { has_compressor: true },
    },
  ]
  for (const { edit, saved } of forms) {
    await edit.click()
    await save.click()
    await expect(toast(page, saved)).toBeVisible()
  }
  expect(await service.countReceived(saving), 'nobody has changed anything').toBe(0)

  for (const { edit, elsewhere, correct, here } of forms) {
    await edit.click()
    await service.change('users', idOf('anna'), elsewhere)
    await correct()
    await save.click()
    await expect.poll(() => service.user('anna')).toMatchObject({ ...here, ...elsewhere })
    await expect(save).toBeHidden()
  }
})

test('equipment that was only tried out goes back with "Отмена"', async ({ openAs, service }) => {
  const page = await openAs('igor', '/profile')
  await page.getByRole('button', { name: 'Редактировать: Навыки и оборудование' }).click()
  await setting(page, 'Есть компрессор').click()
  await setting(page, 'Есть буксировочный трос').click()
  await expect.poll(() => service.user('igor')).toMatchObject({ has_compressor: true, has_tow_rope: false })
  await page.getByRole('button', { name: 'Отмена' }).click()
  await expect.poll(() => service.user('igor')).toMatchObject({ has_compressor: false, has_tow_rope: true })
})

test('who refuses notifications of the device still has them inside the application', async ({
  openAs,
  service,
}) => {
  const page = await openAs('igor', '/profile')
  const messages = setting(page, 'Уведомления о сообщениях')
  await messages.click()
  await expect(messages).not.toBeChecked()
  await messages.click()
  await expect(toast(page, 'Push не разрешены')).toBeVisible()
  await expect(messages).toBeChecked()
  await expect.poll(() => service.user('igor')).toMatchObject({ notify_messages: true })
  await expect(page.getByTestId('device-push-row')).toContainText('Уведомления запрещены в настройках')
})

test('a call heeds what has just been set, although the service doesn’t know it yet', async ({
  openAs,
  service,
}) => {
  const igor = await openAs('igor', '/profile')
  await igor.context().grantPermissions(['microphone'])
  const anna = await openAs('anna')
  await anna.context().grantPermissions(['microphone'])
  await connected(service, 'igor')
  await service.fault({ ...saving, hold: true })
  await setting(igor, 'Включать микрофон при ответе').click()
  await dial(anna, 'igor')
  await igor.getByRole('button', { name: 'Ответить' }).click()
  await expect(igor.getByRole('button', { name: 'Включить микрофон' })).toBeVisible()
})

test.describe(() => {
  test.use({ serviceWorkers: 'allow' })

  test('a device that could not be connected to notifications is not said to have them', async ({
    openAs,
    service,
    allowErrors,
  }) => {
    allowErrors(/503/)
    const page = await openAs('igor', '/profile')
    await workerReady(page)
    const row = page.getByTestId('device-push-row')
    const enable = row.getByRole('button', { name: 'Включить уведомления' })
    await expect(enable).toBeVisible()
    await page.context().grantPermissions(['notifications'])
    const stayAway = await service.fault({
      method: 'POST',
      path: '/api/v1/users/fcm-token',
      times: 0,
      status: 503,
      body: {},
    })
    await enable.click()
    await expect(toast(page, 'Уведомления не включены')).toBeVisible()
    await stayAway()
    await enable.click()
    await expect(toast(page, 'Уведомления включены')).toBeVisible()
    await expect(row).toBeHidden()
  })
})
