import { press } from '../daySteps'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

test('operators read their lists whichever way the service writes them', async ({ page, service }) => {
  await service.reset('demo')
  await service.answerOtherwise()
  await signInAdmin(page, service)
  for (const [path, text] of [
    ['users', 'Павел Жуков'],
    ['requests', 'Ольга Литвин'],
    ['support', 'Не приходит код подтверждения'],
    ['logs', 'Соединение с базой восстановлено'],
    ['articles', 'Мост откроют в пятницу'],
    ['fingerprint-map', 'Wi-Fi-сети (241)'],
    ['system', 'Основные сервисы отвечают штатно'],
    ['chats-moderation', 'Пробила колесо'],
  ] as const) {
    await page.goto(`/admin/${path}`)
    await expect(page.getByText(text).first()).toBeVisible()
  }
  await page.getByRole('link', { name: 'Пробила колесо' }).click()
  await expect(page.getByText('Спасибо огромное!')).toBeVisible()

  await page.goto('/admin/channels')
  await page.getByRole('tab', { name: 'MAX' }).click()
  await expect(page.getByRole('listitem').filter({ hasText: 'Завтра утром в области гололёд' })).toBeVisible()
})

test('what operators do is confirmed by few words, and no side question signs them out', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/status of 4(01|23)/)
  await service.reset('demo')
  await service.answerOtherwise()
  await signInAdmin(page, service, 'vera')
  await page.goto('/admin/mcp?request=00000000-0000-4000-8000-000000000301')
  await page.getByLabel('Пароль администратора').last().fill('Kivrel-admin-2026')
  await page.getByLabel('Код из приложения 2FA').last().fill('123456')
  await press(page, 'Подтвердить')
  await expect(page.getByText('Подтверждено. Агент может выполнить операцию.')).toBeVisible()

  await page.goto('/admin/roles')
  await press(page, 'Редактировать администратора Нина Орлова')
  await page.getByLabel('Полное имя').fill('Нина Серова')
  await press(page, 'Сохранить')
  await expect(page.getByText('Изменения сохранены')).toBeVisible()
  await expect(page.getByRole('row', { name: /Нина Серова/ }).first()).toBeVisible()

  await service.fault({ path: '/api/v1/admin/backup/cloud-status', status: 423 })
  await page.goto('/admin/backups')
  await expect(page.getByText('Состояние копии на Яндекс Диске сейчас не получить')).toBeVisible()
  await expect(page.getByRole('table', { name: 'Копии базы данных' })).toBeVisible()

  await service.change('articles', '6', { image_url: 'https://news.invalid/most.jpg' })
  await service.fault({ path: '/api/v1/articles/*/source-image', status: 401 })
  await page.goto('/admin/articles')
  await expect.poll(() => service.countReceived({ path: '/api/v1/articles/6/source-image' })).toBe(1)
  await press(page, 'Обновить')
  await expect(page.getByText('Ещё пишем.')).toBeVisible()
})
