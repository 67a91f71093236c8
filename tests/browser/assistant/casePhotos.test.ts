import type { Page } from '@playwright/test'
import sharp from 'sharp'
import { connected } from '../connected'
import { fillSignIn } from '../fillSignIn'
import { expect, test } from '../fixtures'
import { keptOnDevice } from '../keptOnDevice'
import { findHelper, take } from '../requestSteps'
import type { TestService } from '../service'

const LOST = /ERR_|Failed to load resource/ // replies that never arrive
const facts = { kind: 'tow', description: 'Съехал в кювет', city: null, vehicle: null, danger_status: 'no' }
const note = async (service: TestService) => (await take(service, 'anna', '/cases', facts)).data.id
const uploads = { method: 'POST', path: '/api/v1/cases/*/attachments' } as const

const picture = (width: number, height: number) =>
  sharp({ create: { width, height, channels: 3, background: '#b45309' } })
/** As new phones take them: above the 8 MB that the service accepts. */
const largePhoto = () =>
  sharp({
    create: {
      width: 2400,
      height: 1800,
      channels: 3,
      background: '#000',
      noise: { type: 'gaussian', mean: 128, sigma: 30 },
    },
  })
const jpeg = () => picture(800, 600).jpeg().toBuffer()

/** Chooses a photo as the gallery of a phone gives it. */
async function add(page: Page, buffer: Buffer, mimeType = 'image/jpeg') {
  const gallery = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: 'Добавить фото' }).click()
  await (await gallery).setFiles({ name: 'photo', mimeType, buffer })
}
const photos = (page: Page) => page.getByRole('button', { name: /^Открыть фото/ })
const count = (page: Page, number: number) =>
  expect(page.getByRole('heading', { name: `Фотографии ${number}/6` })).toBeVisible()
const alert = (page: Page, text: string) => page.getByRole('alert').filter({ hasText: text })

test('photos of every kind are kept, looked at and deleted, and no others', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/422/)
  const page = await openAs('anna', `/cases?case=${await note(service)}`)
  await expect(page.getByText('Фотографий пока нет')).toBeVisible()
  await add(page, await jpeg())
  await add(page, await largePhoto().png().toBuffer(), 'image/png')
  await add(page, await picture(300, 300).webp().toBuffer(), 'image/webp')
  await count(page, 3)
  await expect(page.getByText('Версия 4')).toBeVisible()

  await add(page, Buffer.from('ftypheic'), 'image/heic')
  await expect(alert(page, 'Выберите обычное фото')).toBeVisible()
  expect(await service.countReceived(uploads)).toBe(3)
  await add(page, await picture(6000, 5000).jpeg().toBuffer())
  await expect.poll(() => service.countReceived(uploads)).toBe(4)
  await expect(alert(page, 'Выберите обычное фото')).toBeVisible()
  await expect(photos(page)).toHaveCount(3)

  await photos(page).first().click()
  const viewer = page.getByRole('dialog')
  await expect(viewer.getByRole('img', { name: 'Фото обращения 1' })).toHaveJSProperty('naturalWidth', 800)
  await page.keyboard.press('Escape')
  await page.getByRole('button', { name: 'Удалить фото 2' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Удалить' }).click()
  await count(page, 2)
  await expect(page.getByText('Фото удалено.')).toBeVisible()
})

test('a photo taken without a connection outlives the page, and is sent once', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(LOST)
  const address = `/cases?case=${await note(service)}`
  let page = await openAs('anna', address)
  await count(page, 0)
  const context = page.context()
  await context.setOffline(true)
  await add(page, await jpeg())
  await add(page, await jpeg())
  await expect(page.getByText('Фото лежит на этом устройстве')).toBeVisible()
  await expect(page.getByText('Ещё не отправлено')).toHaveCount(2)
  await page.close()

  // The page comes from the device, and the service can't be reached yet.
  await context.setOffline(false)
  const paths = ['/api/v1/cases', '/api/v1/cases/*', '/api/v1/cases/*/attachments']
  const reach = await Promise.all(paths.map(path => service.fault({ path, cut: true, times: 1000 })))
  page = await context.newPage()
  await page.goto(address)
  await expect(page.getByText('Съехал в кювет').filter({ visible: true })).toBeVisible()
  await expect(page.getByText('Ещё не отправлено')).toHaveCount(2)
  await page.close()
  expect(await service.countReceived(uploads)).toBe(0)
  for (const again of reach) await again()

  // The answer to the first is lost with the page, too.
  const answer = await service.fault({ ...uploads, run: true, hold: true })
  page = await context.newPage()
  await page.goto(address)
  await expect.poll(async () => (await service.state()).casePhotos.length).toBe(1)
  await page.close({ runBeforeUnload: false })
  await answer()

  page = await context.newPage()
  await page.goto(address)
  await count(page, 2)
  const [first, again, second] = (await service.received(uploads)).map(
    ({ headers }) => headers!['idempotency-key'],
  )
  expect(again).toBe(first)
  expect(second).not.toBe(first)
  expect((await service.state()).casePhotos).toHaveLength(2)
  await expect.poll(() => keptOnDevice(page)).not.toContain('case_photo')
})

test('photos that wait in two tabs are sent by one of them', async ({ openAs, service }) => {
  const address = `/cases?case=${await note(service)}`
  const page = await openAs('anna', address)
  await count(page, 0)
  const answer = await service.fault({ ...uploads, hold: true })
  await add(page, await jpeg())
  await add(page, await jpeg())
  await expect(page.getByText('Ещё не отправлено')).toBeVisible()
  const other = await page.context().newPage()
  await other.goto(address)
  await expect(other.getByText('Ещё не отправлено')).toBeVisible()
  await answer()
  await count(page, 2)
  await count(other, 2)
  expect(await service.countReceived(uploads)).toBe(2)
})

test('an upload can be left after a question, and one that has failed is repeated unchanged', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/500/)
  const page = await openAs('anna', `/cases?case=${await note(service)}`)
  await count(page, 0)
  const answer = await service.fault({ ...uploads, hold: true, status: 500 })
  await add(page, await jpeg())
  await expect(page.getByText('Сохранение фото…')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Редактировать' })).toBeDisabled()
  await page.getByRole('button', { name: 'К списку' }).click()
  const question = page.getByRole('dialog', { name: 'Покинуть редактирование?' })
  await question.getByRole('button', { name: 'Отмена' }).click()
  await answer()

  await expect(alert(page, 'повторная загрузка не создаст дубликат')).toBeVisible()
  await page.getByRole('button', { name: 'Повторить тот же запрос' }).click()
  await count(page, 1)
  const sent = (await service.received(uploads)).map(({ headers }) => headers!['idempotency-key'])
  expect(sent).toEqual([sent[0], sent[0]])
})

test('a helper who arrives takes nobody from the photos that they take', async ({ openAs, service }) => {
  const { requestId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  const page = await openAs('anna', `/cases?case=${await note(service)}`)
  await count(page, 0)
  await connected(service, 'anna')
  const answer = await service.fault({ ...uploads, hold: true })
  await add(page, await jpeg())
  await expect(page.getByText('Сохранение фото…')).toBeVisible()
  await take(service, 'igor', `/help-requests/${requestId}/arrive`)
  await expect(page.getByText('Игорь Мельников прибыл к вам')).toBeVisible()
  await expect(page.getByRole('dialog')).toBeHidden()
  await answer()
  await count(page, 1)
})

test('what another device has changed is read before a photo is added to it', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/409/)
  const id = await note(service)
  const page = await openAs('anna', `/cases?case=${id}`)
  await count(page, 0)
  const elsewhere = { ...facts, description: 'Уже вытащили', expected_version: 1 }
  await take(service, 'anna', `/cases/${id}`, elsewhere, 'PATCH')
  await add(page, await jpeg())
  await expect(alert(page, 'На сервере уже другая версия')).toBeVisible()
  await page.getByRole('button', { name: 'Обновить фотографии' }).click()
  await count(page, 1)
  await expect(page.getByText('Уже вытащили').filter({ visible: true })).toBeVisible()
  await expect(page.getByText('Версия 3')).toBeVisible()
})

test('what was kept and written in a dead spot is there again for whoever had to sign in once more', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(LOST)
  const page = await openAs('anna', `/cases?case=${await note(service)}`)
  await count(page, 0)
  await page.context().setOffline(true)
  await add(page, await jpeg())
  await expect(page.getByText('Ещё не отправлено')).toBeVisible()
  await page.getByRole('button', { name: 'Редактировать' }).click()
  const description = page.getByLabel('Опишите ситуацию')
  await description.fill('Съехал в кювет, свидетель Пётр')

  await service.tokens('end')
  await page.context().setOffline(false)
  await expect(page).toHaveURL(/login/)
  await fillSignIn(page, 'anna')
  await page.getByRole('button', { name: 'Войти', exact: true }).click()
  await expect(description).toHaveValue('Съехал в кювет, свидетель Пётр')
  await page.getByRole('button', { name: 'Сохранить черновик' }).click()
  await count(page, 1)
  await expect(page.getByText('Ещё не отправлено')).toHaveCount(0)
  expect(await service.countReceived(uploads)).toBe(1)
})
