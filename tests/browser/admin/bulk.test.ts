import { devices, type Page } from '@playwright/test'
import { idOf } from '../../../local-service/demo'
import { afterALook } from '../finger'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

const path = (action: string) => `/api/v1/admin/users/bulk/${action}`
async function tick(page: Page, ...names: string[]) {
  for (const name of names) await page.getByLabel(`Выбрать пользователя ${name}`).check()
}
const press = (page: Page, name: string) => page.getByRole('button', { name }).click()

test('a deletion names everybody beforehand, and afterwards tells of each what the lists say, also without a reply', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_(CONNECTION_RESET|INVALID_HTTP_RESPONSE)/)
  await signInAdmin(page, service, 'nina')
  await page.goto('/admin/bulk')
  await tick(page, 'Павел Жуков', 'Ольга Литвин')
  await press(page, 'Удалить')
  const dialog = page.getByRole('dialog', { name: 'Удалить выбранные записи?' })
  await expect(dialog.getByRole('listitem')).toContainText(['Павел Жуков', 'Ольга Литвин'])
  const number = dialog.getByLabel('Число записей')
  const confirm = dialog.getByRole('button', { name: 'Удалить записи' })
  await number.fill('02')
  await expect(confirm).toBeDisabled()
  await number.fill(' 2 ')
  await number.press('Enter')
  await expect(confirm).toBeEnabled()
  expect(await service.countReceived({ method: 'POST', path: path('delete') })).toBe(0)

  // The first attempt never arrives, of the second the reply gets lost.
  await service.fault({ path: path('delete'), cut: true })
  await confirm.click()
  const outcome = page.getByRole('complementary')
  await expect(outcome).toContainText('Удалено и обезличено пользователей: 0')
  await expect(outcome).toContainText('Проверьте ещё раз, прежде чем повторять')
  await expect(outcome.getByRole('listitem')).toHaveText([
    /Павел Жуков.*Не удалён/,
    /Ольга Литвин.*Не удалён/,
  ])

  await service.fault({ path: path('delete'), run: true, cut: true })
  await press(page, 'Удалить')
  await number.fill('2')
  await confirm.click()
  await expect(outcome).toContainText('Удалено и обезличено пользователей: 2')
  await expect(outcome.getByRole('listitem')).toHaveText([/Павел Жуков.*Удалён/, /Ольга Литвин.*Удалён/])
  await expect(page.getByRole('row').filter({ hasText: 'Павел' })).toBeHidden()
  await expect(page.getByText('Выбрано записей')).toBeHidden()
})

test('what a colleague has changed meanwhile is not touched, and what the service left out can be tried again', async ({
  page,
  service,
}) => {
  await signInAdmin(page, service, 'nina')
  await page.goto('/admin/bulk')
  await tick(page, 'Анна Соколова', 'Игорь Мельников', 'Павел Жуков')
  const block = async () => {
    await press(page, 'Заблокировать')
    await page.getByRole('dialog').getByRole('button', { name: 'Заблокировать' }).click()
  }
  await service.change('users', idOf('pavel'), { is_active: false })
  await block()
  await expect(page.getByText('Ничего не отправлено')).toBeVisible()
  await expect(page.getByText('Выбрано записей: 2')).toBeVisible()
  expect(await service.countReceived({ method: 'POST', path: path('block') })).toBe(0)

  const release = await service.fault({ path: path('block'), hold: true, body: { success: true } })
  await block()
  await expect.poll(() => service.countReceived({ method: 'POST', path: path('block') })).toBe(1)
  await service.change('users', idOf('anna'), { is_active: false })
  await release()
  const outcomes = page.getByRole('complementary').getByRole('listitem')
  await expect(outcomes).toHaveText([/Игорь Мельников.*Активен/, /Анна Соколова.*Заблокирован/])
  await expect(page.getByRole('complementary')).toContainText('Сделано не всё')
  await expect(page.getByText('Выбрано записей: 1')).toBeVisible()
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'Экспорт CSV' }).click(afterALook)
  expect((await download).suggestedFilename()).toMatch(/^kivrel-users-\d{4}-\d\d-\d\d\.csv$/)

  await block()
  await expect(outcomes).toHaveText([/Игорь Мельников.*Заблокирован/])
  await expect(page.getByText('Выбрано записей')).toBeHidden()
})

test.describe('on a computer', () => {
  test.use({ userAgent: devices['Desktop Chrome'].userAgent })

  test('whoever leaves while a change is being sent hears on the next screen what has come of it', async ({
    page,
    service,
    allowErrors,
  }) => {
    allowErrors(/ERR_(CONNECTION_RESET|INVALID_HTTP_RESPONSE)/)
    await signInAdmin(page, service, 'nina')
    await page.setViewportSize({ width: 1280, height: 800 })
    await page.goto('/admin/users')
    for (const [cut, news] of [
      [false, 'Заблокировано пользователей: 1'],
      [true, 'Блокировку не удалось подтвердить'],
    ] as const) {
      await page.getByRole('link', { name: 'Массовые' }).click()
      await tick(page, 'Анна Соколова')
      const release = await service.fault({ path: path('block'), hold: true, cut })
      await press(page, 'Заблокировать')
      await page.getByRole('dialog').getByRole('button', { name: 'Заблокировать' }).click()
      await expect
        .poll(() => service.countReceived({ method: 'POST', path: path('block') }))
        .toBe(cut ? 2 : 1)
      await page.goBack()
      await expect(page.getByRole('heading', { name: 'Пользователи', level: 1 })).toBeVisible()
      await release()
      await expect(page.getByText(news)).toBeVisible()
    }
  })
})
