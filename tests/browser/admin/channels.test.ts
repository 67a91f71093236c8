/*
 * Tests the admin page for publication channels from two sides: sending a message to subscribers,
 * and changing publication rules. Both tests compare what the page shows with the state held by
 * the service, after replies are lost, the session ends or another administrator saves first. Each
 * signs in through `open`, which waits for the first tab so that the steps start on a loaded page.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

async function open(page: Page, service: TestService, admin?: string) {
  await signInAdmin(page, service, admin)
  await page.goto('/admin/channels')
  await expect(page.getByRole('tab', { name: 'Обзор' })).toBeVisible()
}

test('a message to all subscribers is published once, whatever happens to the answers', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|status of 401/)
  await open(page, service)
  const path = '/api/v1/admin/max/messages'
  // The comparison is exact, so a message typed with spaces around it is counted only if the
  // service has stored it trimmed.
  const published = async () =>
    (await service.state()).maxMessages.filter(({ text }) => text === 'Мост закрыт').length
  const text = page.getByLabel('Текст сообщения')
  const agreement = page.getByLabel('Понимаю, что сообщение сразу увидят все подписчики канала.')
  const send = page.getByRole('button', { name: 'Отправить в канал' })

  await page.getByRole('tab', { name: 'MAX' }).click()
  await text.fill('  Мост закрыт ')
  // Text alone is not enough; the button waits for the agreement as well.
  await expect(send).toBeDisabled()
  await agreement.check()
  // The service carries out the request but its reply never arrives. The page can therefore only
  // warn that the message may be out, while the list already shows it once.
  await service.fault({ method: 'POST', path, run: true, cut: true })
  await send.click()
  await expect(page.getByRole('alert')).toContainText('сообщение могло уже выйти')
  await expect(page.getByRole('listitem').filter({ hasText: 'Мост закрыт' })).toHaveCount(1)
  // The agreement covers a single attempt, which is why it is ticked again before each later send.
  await expect(agreement).not.toBeChecked()

  // The sign-in ends with the next attempt.
  await service.fault({ method: 'POST', path, status: 401 })
  await agreement.check()
  await send.click()
  // The 401 has brought up the sign-in form. After signing in, the draft must be back with its
  // outer spaces, along with the warning about the uncertain first attempt.
  await page.getByLabel('Имя пользователя или email').fill('admin')
  await page.getByLabel('Пароль', { exact: true }).fill('Kivrel-admin-2026')
  await press(page, 'Войти в панель')
  await page.getByRole('tab', { name: 'MAX' }).click()
  await expect(text).toHaveValue('  Мост закрыт ')
  await expect(page.getByRole('alert')).toContainText('сообщение могло уже выйти')
  await agreement.check()
  // Repeating the same text settles the open attempt instead of publishing again: the count stays
  // at 1 and the field is emptied.
  await send.click()
  await expect(page.getByText('вышло ещё при первой отправке')).toBeVisible()
  await expect(text).toHaveValue('')
  expect(await published()).toBe(1)

  // Its outcome is known by now: whoever writes the same anew means it.
  await text.fill('Мост закрыт')
  await agreement.check()
  await send.click()
  await expect(page.getByRole('listitem').filter({ hasText: 'Мост закрыт' })).toHaveCount(2)
  expect(await published()).toBe(2)
})

test('rules are changed here for all channels, and stay as typed until they are saved or given up @desktop', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/status of 409/)
  // These two permissions are enough to edit the rules, but not to connect a channel, as the end
  // of the test shows.
  await service.change('admins', '3', {
    permissions: { system_diagnostics: true, system_settings: true },
  })
  await open(page, service, 'kirill')
  const save = page.getByRole('button', { name: /^Сохранить изменения/ })
  const agreement = page.getByLabel('Понимаю, что изменение сразу влияет на публикации.')

  await page.getByLabel('Автопубликация днём').check()
  await page.getByRole('tab', { name: 'MAX' }).click()
  const limit = page.getByLabel('Постов в MAX за сутки')
  await limit.fill('')
  await agreement.check()
  // The agreement is already ticked here, so it is the empty number alone that keeps saving
  // disabled.
  await expect(page.getByRole('alert')).toHaveText('Проверьте числовые лимиты и допустимые диапазоны.')
  await expect(save).toBeDisabled()
  await limit.fill('7')
  // Refreshing reads the stored settings again and must not replace the 7 that is still unsaved.
  await press(page, 'Обновить')
  await expect(limit).toHaveValue('7')
  // The 2 counts the checkbox on the first tab and the limit on this one: a single save covers the
  // drafts of both tabs.
  await press(page, 'Сохранить изменения: 2')
  await expect(save).toBeHidden()
  const { config } = await service.state()
  expect(config).toMatchObject({ newsAutoPublishEnabled: true, maxPublicationDailyLimit: 7 })

  await limit.fill('8')
  // Stands for a save by somebody else: the version moves on and the limit becomes 9 while the
  // page holds a draft of 8. Saving is then refused, the 8 stays in the field, and only giving it
  // up reveals the 9.
  await service.changeConfig({ settingsVersion: 'f'.repeat(64), maxPublicationDailyLimit: 9 })
  await agreement.check()
  await save.click()
  await expect(page.getByRole('alert')).toContainText('настройки изменил другой администратор')
  await expect(limit).toHaveValue('8')
  await press(page, 'Отменить')
  await expect(limit).toHaveValue('9')

  await page.getByRole('tab', { name: 'ВКонтакте' }).click()
  await expect(page.getByText('Подключать и отключать этот канал может только владелец.')).toBeVisible()
})
