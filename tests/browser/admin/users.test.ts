import { idOf } from '../../../local-service/demo'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

test('a saved phone number changes nothing that a colleague has changed meanwhile @desktop', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/409/)
  await service.reset('demo')
  await signInAdmin(page, service, 'nina')
  const pavel = idOf('pavel')
  await page.goto(`/admin/users?search=${pavel}&focus=${pavel}`)
  const details = page.getByRole('complementary', { name: 'Павел Жуков' })
  await expect(details).toContainText('Активен')
  await details.getByRole('button', { name: 'Редактировать профиль' }).click()

  const editor = page.getByRole('complementary', { name: 'Редактирование пользователя' })
  const phone = editor.getByLabel('Телефон')
  await phone.fill('+7 911 000 00 99')
  await editor.getByRole('button', { name: 'Сохранить' }).click()
  await expect(phone).toBeFocused()
  await expect(phone).toHaveAttribute('aria-invalid', 'true')

  await phone.fill('+79000000001')
  await phone.press('Enter')
  await expect(editor.getByRole('alert')).toHaveText('Этот номер уже у другого аккаунта')

  await service.change('users', pavel, { is_active: false, total_helps_given: 1 })
  await phone.fill('+79110000099')
  await phone.press('Enter')
  await expect(details).toContainText('+79110000099')
  await expect(details).toContainText('Заблокирован')
  const { users } = await service.state()
  expect(users.find(({ id }) => id === pavel)).toMatchObject({
    phone: '+79110000099',
    is_active: false,
    total_helps_given: 1,
  })

  await details.getByRole('button', { name: 'Закрыть' }).click()
  await expect(page).toHaveURL(`/admin/users?search=${pavel}`)
  await page.getByRole('searchbox').fill('Анна')
  await expect(page.getByRole('row', { name: /Анна Соколова/ })).toBeVisible()
  await expect(page).toHaveURL(`/admin/users?search=${encodeURIComponent('Анна')}`)
  await page.reload()
  await expect(page.getByRole('searchbox')).toHaveValue('Анна')

  await page.getByRole('searchbox').fill('8 900 000-00-02')
  await expect(page.getByRole('row', { name: /Игорь Мельников/ })).toBeVisible()
  await page.getByRole('searchbox').fill('900 000-00-04')
  await expect(page.getByRole('row', { name: /Дмитрий Руденко/ })).toBeVisible()
  await page.getByRole('searchbox').fill('+7 911')
  await expect(page.getByRole('row', { name: /Павел Жуков/ })).toBeVisible()

  const reset = page.getByRole('button', { name: 'Сбросить' })
  await reset.press('Enter')
  await expect(page.getByRole('row', { name: /Павел Жуков/ })).toBeVisible()
  await expect(reset).toBeFocused()
})

test('whoever types goes on typing while people come and go', async ({ page, service }) => {
  await service.reset('crowd')
  await signInAdmin(page, service, 'nina')
  await page.goto('/admin/users')
  await page.getByRole('button', { name: 'Вперёд' }).click()
  await expect(page.getByText('Страница 2 из 3')).toBeVisible()

  await service.forgetReceived()
  const release = await service.fault({ path: '/api/v1/admin/users', hold: true })
  const search = page.getByRole('searchbox')
  await search.pressSequentially('Мих')
  await expect.poll(() => service.countReceived({ path: '/api/v1/admin/users' })).toBe(1)
  await search.pressSequentially('аил')
  await expect(page.getByRole('row', { name: /Михаил/ })).toHaveCount(14)
  await release()
  await expect(page.getByRole('row')).toHaveCount(15)
  await expect(search).toBeFocused()
  await expect(search).toHaveValue('Михаил')
})

test('the menu leads from one person to all, and the way back to that person again', async ({
  page,
  service,
}) => {
  await service.reset('demo')
  await signInAdmin(page, service, 'nina')
  const pavel = idOf('pavel')
  await page.goto(`/admin/users?search=${pavel}&focus=${pavel}`)
  const details = page.getByRole('complementary', { name: 'Павел Жуков' })
  await expect(details).toBeVisible()
  await page.getByRole('button', { name: 'Открыть меню' }).click()
  await page.getByRole('link', { name: 'Пользователи' }).click()
  await expect(page.getByRole('row', { name: /Анна Соколова/ })).toBeVisible()
  await expect(page).toHaveURL('/admin/users')
  await page.goBack()
  await expect(details).toBeVisible()
})
