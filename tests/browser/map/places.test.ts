import { expect, test } from '../fixtures'
import { guidance } from './mapSteps'

test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 54.7104, longitude: 20.5101, accuracy: 8 },
})

test('Igor keeps his home, and later is home in two presses', async ({ page, signIn }) => {
  await signIn(page, 'igor')
  await page.goto('/map')
  await expect(page.getByRole('button', { name: /^Вы здесь/ })).toBeVisible()
  await page.getByRole('button', { name: /куда поедем/ }).click()
  await page.getByRole('button', { name: 'Домой' }).click()
  await expect(page.getByRole('button', { name: /^Вы здесь|Приблизить/ }), 'below the navigator').toHaveCount(
    0,
  )
  await page.getByRole('button', { name: /^Дом / }).click()

  const dialog = page.getByRole('dialog', { name: 'Изменить место' })
  await dialog.getByRole('button', { name: 'Выбрать на карте' }).click()
  await expect(dialog).toBeHidden()
  await page.getByRole('button', { name: 'Отмена' }).click()
  await dialog.getByLabel('Название').fill('У озера')
  await dialog.getByRole('button', { name: 'Выбрать на карте' }).click()
  await page.locator('#osm-map').click({ position: { x: 150, y: 500 } })
  await dialog.getByRole('button', { name: 'Сохранить' }).click()
  const home = page.getByRole('button', { name: /^Дом улица Канта, 1/ })
  await expect(home).toBeFocused()

  await home.click()
  await page.getByRole('button', { name: 'Поехали' }).click()
  await expect(guidance(page)).toContainText(/\d мин/)
  await page.getByRole('button', { name: 'Закрыть' }).click()
  await page.getByRole('button', { name: 'Завершить' }).click()

  const navigator = page.getByRole('button', { name: /куда поедем/ })
  await navigator.click()
  await page.getByRole('button', { name: 'История' }).click()
  await page.getByRole('button', { name: 'Удалить: У озера' }).click()
  await expect(page.getByRole('heading', { name: 'История пуста' })).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('button', { name: /^Домой улица Канта, 1/ })).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(navigator).toBeFocused()
})
