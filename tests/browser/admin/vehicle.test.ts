import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

const press = (page: Page, name: string) => page.getByRole('button', { name }).click()
const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click()

async function scan(page: Page) {
  await press(page, 'Полное сканирование')
  await expect(page.getByRole('heading', { name: 'Сканирование завершено' })).toBeVisible()
}

test('somebody reads the faults of a car and records what it measures, also when the page is loaded anew @desktop', async ({
  page,
  service,
}) => {
  await signInAdmin(page, service)
  await page.goto('/vehicle')
  await expect(page.getByText('XTA••••••••••0001')).toBeVisible()
  await expect(page.getByText('подключён', { exact: true })).toBeVisible()
  await scan(page)
  await expect(page.getByText('ошибки: 2')).toBeVisible()

  await openTab(page, 'Ошибки')
  await page.getByRole('radio', { name: 'Новые' }).click()
  await expect(page.getByText('По этому фильтру ошибок нет.')).toBeVisible()
  await page.getByRole('radio', { name: 'Текущие' }).click()
  await press(page, 'P0301')
  await expect(page.getByRole('article', { name: 'P0301 · Двигатель' })).toContainText('поменять катушки')
  await press(page, 'К списку ошибок')
  await expect(page.getByRole('button', { name: 'P0301' })).toBeFocused()

  await openTab(page, 'Данные')
  await press(page, 'Показывать данные')
  await press(page, 'Записать')
  await press(page, 'Напряжение сети')
  await expect(page.getByRole('heading', { name: 'Напряжение сети' })).toBeInViewport()
  await expect(page.getByRole('img', { name: 'Напряжение сети: ' })).toBeVisible()
  await expect(page.getByText('Идёт запись: 2 снимка')).toBeVisible()
  await page.reload()
  await page.getByRole('button', { name: 'История' }).press('Enter')
  await expect(page.getByRole('tab', { name: 'История' })).toBeFocused()
  await expect(page.getByText('Блоков: 9, ошибок: 3')).toBeVisible()
  await expect(page.getByText(/Снимков: [23]/)).toBeVisible()

  await test.step('another administrator on the same device has a history of their own', async () => {
    await signInAdmin(page, service, 'vera')
    await page.reload()
    await openTab(page, 'История')
    await expect(page.getByText('Сканирований пока нет.')).toBeVisible()
    await signInAdmin(page, service)
    await page.reload()
    await openTab(page, 'История')
    await press(page, 'Очистить историю')
    await press(page, 'Удалить')
    await expect(page.getByText('Записей пока нет.')).toBeVisible()
    await page.getByRole('link', { name: 'Назад' }).click()
    await expect(page).toHaveURL('/admin/dashboard')
  })
})

test('a device that is full, and a history that is broken, stop nothing', async ({ page, service }) => {
  const { id } = await signInAdmin(page, service)
  await page.addInitScript(key => {
    localStorage.setItem(key, '{"scans":[{"id":1}],')
    const { setItem } = Storage.prototype
    Storage.prototype.setItem = function (name, text) {
      if (name === key) throw new DOMException('The quota has been exceeded.', 'QuotaExceededError')
      setItem.call(this, name, text)
    }
  }, `kivrel.diag.v1:admin:${id}`)
  await page.goto('/vehicle')
  await scan(page)
  await openTab(page, 'Данные')
  await press(page, 'Показывать данные')
  await press(page, 'Записать')
  await expect(page.getByText('Идёт запись: 1 снимок')).toBeVisible()
  await press(page, 'Остановить запись')
  await expect(page.getByText('Запись не сохранилась')).toBeVisible()
  await openTab(page, 'История')
  await expect(page.getByText('Сканирований пока нет.')).toBeVisible()
  await openTab(page, 'Ошибки')
  await expect(page.getByRole('button', { name: 'C0035' })).toBeVisible()
})
