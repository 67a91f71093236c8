import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

test('operators read what waits for the owner, and nothing under the name of another filter', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/500/)
  await service.reset('demo')
  await signInAdmin(page, service, 'kirill')
  await page.goto('/admin/work-journal')
  const rows = page.getByRole('table', { name: 'Записи журнала' }).getByRole('link')
  await expect(rows).toHaveCount(4)
  await rows.filter({ hasText: 'Не приходит код' }).click()
  const entry = page.getByRole('complementary', { name: 'Не приходит код на новый номер' })
  await expect(entry).toContainText('Текст предложения не подтверждает отправку')
  await entry.getByText('Подробности и основания').click()
  await expect(entry.getByText('"otherNumbers": 14')).toBeVisible()
  await entry.getByRole('button', { name: 'Закрыть' }).click()

  await service.fault({ path: '/api/v1/admin/work-journal', status: 500, body: {} })
  await page.getByLabel('Состояние').selectOption('Все состояния')
  await expect(page.getByRole('heading', { name: 'Не удалось загрузить журнал' })).toBeVisible()
  await expect(rows).toHaveCount(0)
  await page.getByRole('button', { name: 'Повторить' }).click()
  await expect(rows).toHaveCount(25)
  await page.getByRole('button', { name: 'Вперёд' }).click()
  await expect(rows).toHaveCount(5)
  await page.getByLabel('Тип').selectOption('Разбор')
  await expect(rows).toHaveCount(4)
})
