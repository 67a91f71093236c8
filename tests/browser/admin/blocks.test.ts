import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'
import type { TestService } from '../service'

const row = (page: Page, title: string) => page.getByRole('row').filter({ hasText: title })
const editor = (page: Page) => page.getByRole('complementary', { name: /блок/ })

async function open(page: Page, service: TestService) {
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/blocks')
  await expect(row(page, 'АЗС «Маяк»')).toBeVisible()
}

async function lookAtErrors(page: Page) {
  await page.getByRole('button', { name: 'Меню' }).click()
  await page.getByRole('link', { name: 'Ошибки' }).click()
  await expect(page).toHaveURL('/admin/errors')
}

test('an operator writes a card, which drivers see until it is hidden or deleted @desktop', async ({
  page,
  openAs,
  service,
}) => {
  await open(page, service)
  await page.getByRole('button', { name: 'Добавить блок' }).click()
  const title = editor(page).getByLabel('Заголовок на русском')
  await expect(title).toBeFocused()
  await editor(page).getByRole('button', { name: 'Сохранить' }).click()
  await expect(editor(page).getByRole('alert')).toHaveText(/Проверьте обязательный заголовок/)
  await expect(title).toBeFocused()
  await title.fill('Мойка «Волна»')
  await title.press('Enter')
  await expect(editor(page)).toBeHidden()
  await expect(row(page, 'Мойка «Волна»')).toContainText('Активен')

  const driver = await openAs('igor', '/dashboard')
  const card = driver.getByText('Мойка «Волна»')
  await expect(card).toBeVisible()
  await page.getByRole('button', { name: 'Скрыть блок «Мойка «Волна»»' }).click()
  await expect(row(page, 'Мойка «Волна»')).toContainText('Скрыт')
  await expect(page.getByRole('button', { name: 'Показать блок «Мойка «Волна»»' })).toBeFocused()
  await driver.reload()
  await expect(driver.getByText('Шиномонтаж у площади Победы')).toBeVisible()
  await expect(card).toBeHidden()

  await page.getByRole('button', { name: 'Удалить блок «Мойка «Волна»»' }).click()
  const dialog = page.getByRole('dialog', { name: 'Удалить карточку?' })
  await dialog.getByLabel('Точный заголовок').fill('Мойка')
  await expect(dialog.getByRole('button', { name: 'Удалить навсегда' })).toBeDisabled()
  await dialog.getByLabel('Точный заголовок').fill('Мойка «Волна»')
  await page.keyboard.press('Enter')
  await expect(dialog).toBeHidden()
  await expect(row(page, 'Мойка «Волна»')).toBeHidden()
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
})

test('a new card waits while its author looks at another screen, until they have sent it', async ({
  page,
  service,
}) => {
  await open(page, service)
  const letGo = await service.fault({ method: 'POST', path: '/api/v1/dashboard-blocks', hold: true })
  const title = editor(page).getByLabel('Заголовок на русском')
  for (const [text, meanwhile] of [[''], ['Мойка', 'sent'], ['', 'arrives'], ['Мойка']]) {
    await page.getByRole('button', { name: 'Добавить блок' }).click()
    await expect(title).toHaveValue(text!)
    await title.fill('Мойка')
    // Once it is on its way, nobody should send it again. The next one is theirs still as it arrives.
    if (meanwhile === 'sent') await title.press('Enter')
    if (meanwhile === 'arrives') {
      await letGo()
      await expect(page.getByText('Карточка создана')).toBeVisible()
    }
    await lookAtErrors(page)
    await page.goBack()
  }
})

test('a change of a card that fails behind its author isn’t sent along with their next one', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/status of 500/)
  await open(page, service)
  const answer = await service.fault({ path: '/api/v1/dashboard-blocks/*', hold: true, status: 500 })
  const title = editor(page).getByLabel('Заголовок на русском')
  await page.getByRole('button', { name: 'Изменить блок «АЗС «Маяк»»' }).click()
  await title.fill('АЗС «Прибой»')
  const sent = page.waitForRequest(request => request.method() === 'PUT')
  await title.press('Enter')
  await sent
  await lookAtErrors(page)
  await answer()
  await expect(page.getByText(/Проверьте карточку в списке/)).toBeVisible()
  await page.goBack()
  await page.getByRole('button', { name: 'Изменить блок «АЗС «Маяк»»' }).click()
  await expect(title).toHaveValue('АЗС «Маяк»')
})

test('whoever edits a card that somebody else has changed is told, and keeps what they have typed', async ({
  page,
  service,
}) => {
  await open(page, service)
  await page.getByRole('button', { name: 'Изменить блок «АЗС «Маяк»»' }).click()
  const text = editor(page).getByLabel('Описание на русском')
  await text.fill('Кофе бесплатно.')
  const save = editor(page).getByRole('button', { name: 'Сохранить' })

  await service.change('dashboardBlocks', '1', { is_active: false })
  await service.change('dashboardBlocks', '4', { title: 'АЗС «Парус»' })
  await save.click()
  await expect(editor(page).getByRole('alert')).toContainText('уже изменили или удалили')
  await expect(text).toHaveValue('Кофе бесплатно.')
  expect(await service.countReceived({ method: 'PUT' })).toBe(0)

  await editor(page).getByRole('button', { name: 'Отмена' }).click()
  await page.getByRole('button', { name: 'Изменить блок «АЗС «Парус»»' }).click()
  await text.fill('Кофе бесплатно.')
  await service.change('dashboardBlocks', '1', { is_active: true })
  await save.click()
  await expect(row(page, 'АЗС «Парус»')).toContainText('Кофе бесплатно.')
})

test('after a lost reply people look first, and do nothing twice', async ({ page, service, allowErrors }) => {
  allowErrors(/ERR_(CONNECTION_RESET|INVALID_HTTP_RESPONSE)/)
  await open(page, service)
  await service.fault({ method: 'POST', path: '/api/v1/dashboard-blocks', run: true, cut: true })
  await page.getByRole('button', { name: 'Добавить блок' }).click()
  await editor(page).getByLabel('Заголовок на русском').fill('Мойка «Волна»')
  await editor(page).getByRole('button', { name: 'Сохранить' }).click()
  await expect(editor(page).getByRole('alert')).toContainText('Проверьте карточку в списке')
  await editor(page).getByRole('button', { name: 'Отмена' }).click()
  await expect(row(page, 'Мойка «Волна»')).toHaveCount(1)

  await service.fault({ method: 'DELETE', path: '/api/v1/dashboard-blocks/*', run: true, cut: true })
  await page.getByRole('button', { name: 'Удалить блок «Мойка «Волна»»' }).click()
  const dialog = page.getByRole('dialog', { name: 'Удалить карточку?' })
  await dialog.getByLabel('Точный заголовок').fill('Мойка «Волна»')
  await dialog.getByRole('button', { name: 'Удалить навсегда' }).click()
  await expect(dialog.getByRole('alert')).toContainText('Проверьте карточку в списке')
  await dialog.getByRole('button', { name: 'Отмена' }).click()
  await expect(row(page, 'Мойка «Волна»')).toHaveCount(0)
})
