import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

const path = '/api/v1/admin/notifications/send'

async function write(page: Page, title: string) {
  await page.getByLabel('Заголовок', { exact: true }).fill(title)
  await page.getByLabel('Текст уведомления', { exact: true }).fill('Не торопитесь и включите фары.')
  await page.getByRole('button', { name: 'Проверить и отправить' }).click()
}
async function agree(page: Page) {
  await page.getByRole('checkbox').check()
  await page.getByRole('button', { name: 'Отправить уведомление' }).click()
}

test('a notification whose reply was lost reaches nobody twice, whatever happens before it is sent again', async ({
  page,
  context,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_/)
  await service.reset('demo')
  await signInAdmin(page, service, 'kirill')
  await page.goto('/admin/notifications')
  const peopleWith = async (title: string) =>
    (await service.state()).notifications.filter(notification => notification.title === title).length

  await service.fault({ path, run: true, cut: true })
  await write(page, 'Гололёд')
  await agree(page)
  const dialog = page.getByRole('dialog')
  await expect(dialog).toContainText('уведомление могло уже уйти')
  await expect(dialog.getByRole('checkbox')).not.toBeChecked()
  await expect(dialog.getByRole('button', { name: 'Отправить уведомление' })).toBeDisabled()
  expect(await peopleWith('Гололёд')).toBe(3)

  await dialog.getByRole('button', { name: 'Отмена' }).click()
  await expect(page.getByText('Итог отправки «Гололёд»')).toBeVisible()
  await write(page, 'Туман')
  await agree(page)
  await expect(page.getByRole('row', { name: 'Туман' })).toBeVisible()
  await page.close()

  page = await context.newPage()
  await page.goto('/admin/notifications')
  await page.getByLabel('Заголовок', { exact: true }).fill('Ливень')
  await page.getByRole('button', { name: 'Отправить то же самое' }).click()
  await agree(page)
  const sent = page.getByRole('row', { name: 'Гололёд' })
  await expect(sent).toContainText('Частично доставлено')
  await expect(
    page.getByRole('main').getByText('Доставлено: 3. Не доставлено: 1. Время отправки:'),
  ).toBeVisible()
  await expect(page.getByText('Итог отправки «Гололёд»')).toBeHidden()
  await expect(page.getByLabel('Заголовок', { exact: true })).toHaveValue('Ливень')
  expect(await peopleWith('Гололёд')).toBe(3)

  // Its outcome is known by now: whoever writes the same anew means it.
  await write(page, 'Гололёд')
  await agree(page)
  await expect(sent).toHaveCount(2)
  expect(await peopleWith('Гололёд')).toBe(6)
})

test('a link that leads nowhere is refused before anything is asked', async ({ page, service }) => {
  await signInAdmin(page, service)
  await page.goto('/admin/notifications')
  await page.getByRole('button', { name: 'Техработы' }).click()
  const link = page.getByLabel('Экран после нажатия')
  await link.fill('/admin/users')
  await page.getByRole('button', { name: 'Проверить и отправить' }).click()
  await expect(link).toBeFocused()
  await expect(page.getByText('Укажите существующий внутренний маршрут')).toBeVisible()
  await link.fill('/map')
  await link.press('Enter')
  await expect(page.getByRole('dialog')).toContainText('Плановые технические работы')
})
