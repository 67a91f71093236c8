import type { Page } from '@playwright/test'
import { idOf } from '../../../local-service/demo'
import { expect, test } from '../fixtures'
import { askForHelp, offerHelp, take, takeAsAdmin } from '../requestSteps'
import { signInAdmin } from '../signInAdmin'
import type { TestService } from '../service'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click()
const note = (page: Page) => page.getByLabel('Комментарий модератора')

const complaint = (page: Page, number: number) => page.getByRole('link', { name: `#${number}` })

async function open(page: Page, service: TestService) {
  await signInAdmin(page, service, 'nina')
  await page.goto('/admin/reports')
}

test('a driver complains, a moderator warns, and both people hear of it @desktop', async ({
  page,
  openAs,
  service,
}) => {
  await service.change('users', idOf('pavel'), { phone_verified: true })
  const requestId = await askForHelp(service, 'pavel')
  const responseId = await offerHelp(service, 'anna', requestId)
  await take(service, 'pavel', `/responses/${responseId}/accept`)

  const anna = await openAs('anna', `/my-responses?response=${responseId}`)
  await press(anna, 'Жалоба')
  await anna.getByRole('radio', { name: 'Грубость / оскорбления' }).click()
  await anna.getByLabel(/Дополнительные детали/).fill('Накричал, когда я приехала.')
  await press(anna, 'Отправить')
  await expect(anna.getByText('Жалоба принята.')).toBeVisible()
  await anna.goto('/notifications')
  const pavel = await openAs('pavel', '/notifications')

  await open(page, service)
  await complaint(page, 1).click()
  const detail = page.getByRole('complementary', { name: 'Грубость или оскорбления' })
  await expect(detail).toContainText('Накричал, когда я приехала.')
  await press(page, 'Предупредить')
  await note(page).fill('Не кр')
  await page.keyboard.press('Escape')
  await press(page, 'Предупредить')
  await expect(note(page)).toHaveValue('Не кр')
  await note(page).fill('Не кричите на тех, кто приехал помочь.')
  await press(page, 'Решить и предупредить')
  await expect(page.getByText('Жалоба решена, предупреждение создано')).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Жалоб с таким статусом нет' })).toBeVisible()
  await expect(page.getByRole('tabpanel'), 'on to the next complaint').toBeFocused()

  await expect(pavel.getByText('Не кричите на тех, кто приехал помочь.')).toBeVisible()
  await anna.getByRole('button', { name: /^По вашей жалобе приняты меры/ }).click()
  await expect(anna).toHaveURL(`/responses/${requestId}`)
})

test('a moderator hears that another has decided, keeps the note, and blocks somebody at once', async ({
  page,
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/40[139]/)
  await service.reset('demo')
  const pavel = await openAs('pavel', '/my-requests')
  await open(page, service)
  await complaint(page, 6).click()
  await press(page, 'Заблокировать')
  await expect(page.getByRole('button', { name: 'Решить и заблокировать' })).toBeDisabled()
  await note(page).fill('Оскорбляет людей в общем чате.')
  await takeAsAdmin(service, '/reports/admin/6', { action: 'dismiss' }, 'PUT')
  await press(page, 'Решить и заблокировать')
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(
    'Решение уже принято. Если его приняли не вы, ваше не применено.',
  )
  await expect(note(page)).toHaveValue('Оскорбляет людей в общем чате.')
  expect((await service.user('pavel')).is_active).toBe(true)
  await press(page, 'Отмена')
  await expect(complaint(page, 6)).toBeHidden()

  await complaint(page, 4).click()
  await expect(page.getByRole('button', { name: 'Предупредить' })).toBeVisible()
  await takeAsAdmin(service, '/reports/admin/4', { action: 'dismiss' }, 'PUT')
  await press(page, 'Обновить')
  await expect(page.getByRole('button', { name: 'Предупредить' })).toBeHidden()

  await complaint(page, 5).click()
  await press(page, 'Заблокировать')
  await note(page).fill('Не приехал и не предупредил.')
  await press(page, 'Решить и заблокировать')
  await expect(page.getByText('Жалоба решена, пользователь заблокирован')).toBeVisible()
  await expect(pavel).toHaveURL(/login/)
})

test('whoever looks at a person comes back to the same complaint', async ({ page, service, allowErrors }) => {
  allowErrors(/500/)
  await service.reset('crowd')
  await open(page, service)
  await expect(complaint(page, 6)).toBeVisible()
  await service.fault({ path: '/api/v1/reports/admin', status: 500, body: {} })
  await page.getByRole('tab', { name: 'Все' }).click()
  await expect(page.getByText('Не удалось обновить очередь').last()).toBeVisible()
  const figures = page.getByRole('group', { name: 'Сводка очереди' })
  await expect(figures, 'of the complaints in sight').toContainText('Ожидает')
  await press(page, 'Повторить')
  await expect(figures).toContainText('Все')
  await press(page, 'Вперёд')
  await complaint(page, 40).click()
  const detail = page.getByRole('complementary', { name: 'Другое' })
  await expect(detail).toBeFocused()
  await press(page, 'Предупредить')
  await note(page).fill('Не берите предоплату')
  await page.keyboard.press('Escape')
  await detail.getByRole('link').first().click()
  await expect(page).toHaveURL(/admin\/users/)
  // As newer ones do that come meanwhile.
  await service.change('reports', '40', { created_at: '2020-01-01T00:00:00.000Z' })
  await page.goBack()
  await expect(detail).toContainText('#40')
  await press(page, 'Предупредить')
  await expect(note(page)).toHaveValue('Не берите предоплату')
  await page.keyboard.press('Escape')
  await detail.getByRole('button', { name: 'Закрыть' }).click()
  await expect(page.getByText('Страница 2 из 3')).toBeVisible()
  await expect(complaint(page, 40)).toBeHidden()
})
