import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

test('a draft about the project gets a topic once its new photo has been looked at', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/Failed to load resource/)
  await service.reset('demo')
  await signInAdmin(page, service)
  const photo = '/uploads/articles/project-editorial/help-jump-start.jpg'
  await service.fault({ path: photo, status: 404, body: {} })

  await page.goto('/admin/articles')
  const row = page.getByRole('listitem').filter({ hasText: 'Как помощники находят заявку' })
  const open = row.getByRole('button', { name: 'Связать с темой' })
  const dialog = page.getByRole('dialog', { name: 'Тема «О проекте»' })
  const topic = dialog.getByLabel('Тема материала')
  const reviewed = dialog.getByRole('checkbox')
  const bind = dialog.getByRole('button', { name: 'Проверить и связать' })

  await open.click()
  await expect(topic).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(open).toBeFocused()
  await open.press('Enter')
  await topic.selectOption('Что помощник возит с собой')
  await expect(dialog.getByRole('alert')).toContainText('Новое фото не загрузилось')
  await expect(reviewed).toBeDisabled()
  await topic.selectOption('Прикурить машину за три секунды')
  await bind.press('Enter')
  await expect(dialog).toContainText('Видео не заменит фото')
  await expect(topic).toBeFocused()

  await topic.selectOption('Что помощник возит с собой')
  await reviewed.check()
  await bind.click()
  await expect(page.getByText('Тема и фото сохранены')).toBeVisible()
  await expect(dialog).toBeHidden()
  await expect(row.getByRole('button', { name: 'Предпросмотр Instagram' })).toBeFocused()
  await expect(open).toBeHidden()
  await expect(row.getByRole('img')).toHaveAttribute('src', new RegExp(`${photo}$`))
})
