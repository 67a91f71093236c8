import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

test('somebody is deleted only by their exact address, once, and is signed out @desktop', async ({
  page,
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|401/)
  await signInAdmin(page, service, 'nina')
  const driver = await openAs('pavel', '/profile')
  await page.goto('/admin/users')
  await page.getByRole('button', { name: 'Действия с пользователем Павел Жуков' }).click()
  await page.getByRole('menuitem', { name: 'Удалить пользователя' }).click()
  const dialog = page.getByRole('dialog', { name: 'Удалить пользователя?' })
  const typed = dialog.getByLabel('Точное значение без изменений')
  await typed.fill('Pavel@kivrel.example')
  await typed.press('Enter')
  await expect(dialog.getByRole('button', { name: 'Удалить и обезличить' })).toBeDisabled()
  expect(await service.countReceived({ method: 'DELETE' })).toBe(0)

  await service.fault({ method: 'DELETE', path: '/api/v1/admin/users/*', run: true, cut: true })
  await typed.fill('pavel@kivrel.example')
  await typed.press('Enter')
  await expect(dialog.getByRole('alert')).toContainText('Не удалось подтвердить изменение')
  await dialog.getByRole('button', { name: 'Отмена' }).click()
  await expect(page.getByRole('row', { name: 'Анна Соколова' })).toBeVisible()
  await expect(page.getByRole('row', { name: 'Павел Жуков' })).toBeHidden()
  await expect(driver).toHaveURL(/login/)
})
