/*
 * Follows the connections to VK and Instagram and the publication limits through consent, refusal,
 * lost replies and changes made elsewhere. `open` resets the service and starts each test as an
 * administrator on the settings page; `part` then confines the steps to one section. Most steps
 * alter the state on one side, in the service or on the page, and check that the other side
 * catches up without losing a draft.
 */
import { devices, type Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

/**
 * The exact heading picks the section, since names like "Отключить" or "Обновить" are not tied to
 * one section.
 */
const part = (page: Page, name: string) =>
  page.locator('.panel-part', { has: page.getByRole('heading', { name, exact: true }) })

async function open(page: Page, service: TestService) {
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/settings')
}

test.describe('on a computer', () => {
  // Fixes a desktop browser for this group, whatever device the run otherwise imitates.
  test.use({ userAgent: devices['Desktop Chrome'].userAgent })

  test('an owner connects VK by signing in there, once for each answer, and disconnects it', async ({
    page,
    service,
  }) => {
    await open(page, service)
    const card = part(page, 'Публикации ВКонтакте')
    await card.getByRole('button', { name: 'Подключить ВК' }).click()
    await page.getByRole('button', { name: 'Разрешить' }).click()
    await expect(card).toContainText('Аккаунт ВК подключён')
    await expect(card).toContainText('wall, photos, video')

    // Returns to the consent page and gives the same answer a second time. That attempt is used
    // up, so the page reports it as outdated and leaves the account connected.
    await page.goBack()
    await page.getByRole('button', { name: 'Разрешить' }).click()
    await expect(card.getByRole('alert')).toContainText('Подтверждение ВК устарело')
    await expect(card).toContainText('Аккаунт ВК подключён')

    // Only opens the question and then leaves the page: without the confirmation the account must
    // remain, as the rights on the next page show. The earlier error must not reappear inside the
    // dialog.
    await card.getByRole('button', { name: 'Отключить' }).click()
    const question = page.getByRole('dialog')
    await expect(question).toContainText('Отключить аккаунт?')
    await expect(question.getByRole('alert')).toBeHidden()

    await page.goto('/admin/channels')
    await page.getByRole('tab', { name: 'ВКонтакте' }).click()
    const rights = part(page, 'Подключение')
    await expect(rights).toContainText('Фотографии — есть')
    // The account disappears behind the page's back. First the general refresh has to bring the
    // card up to date, then the card's own check has to bring back the rights beside it: both
    // parts show the same state.
    await service.change('channels', 'vk', { hasAccount: false })
    await page.getByRole('button', { name: 'Обновить' }).click()
    await expect(card).toContainText('Аккаунт ВК ещё не подключён')
    await service.change('channels', 'vk', { hasAccount: true })
    await card.getByRole('button', { name: 'Проверить состояние' }).click()
    await expect(rights).toContainText('Фотографии — есть')
    await card.getByRole('button', { name: 'Отключить' }).click()
    await question.getByRole('button', { name: 'Отключить' }).click()
    await expect(card).toContainText('Аккаунт ВК ещё не подключён')
    await expect(rights).toContainText('Фотографии — нет')
    // The pressed button no longer exists after disconnecting, so focus goes to the one that takes
    // its place.
    await expect(card.getByRole('button', { name: 'Подключить ВК' })).toBeFocused()
  })
})

test('a refusal at Instagram changes nothing, also of what waits to be saved, and lost replies hide no change', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_(CONNECTION_RESET|INVALID_HTTP_RESPONSE)/)
  await open(page, service)
  const card = part(page, 'Публикации Instagram')
  const connect = card.getByRole('button', { name: 'Подключить Instagram' })
  const limit = page.getByLabel('Лимит отправок')
  // An unsaved 9 has to survive the trip to the consent page and back.
  await limit.fill('9')
  await connect.click()
  await page.getByRole('button', { name: 'Отказать' }).click()
  await expect(card.getByRole('alert')).toContainText('Подключение отменено')
  // A ratio of 1 asks for the whole message to be in view, not just its edge.
  await expect(card.getByRole('alert')).toBeInViewport({ ratio: 1 })
  await expect(limit).toHaveValue('9')

  const path = '/api/v1/admin/integrations/instagram'
  await service.fault({ method: 'GET', path, cut: true })
  // The exchange is carried out, but its reply is lost, as is one reading of the status. The page
  // cannot know the outcome and says so; the later check finds the profile connected and clears
  // the message.
  await service.fault({ method: 'POST', path: `${path}/exchange-code`, run: true, cut: true })
  await connect.click()
  await page.getByRole('button', { name: 'Разрешить' }).click()
  await expect(card.getByRole('alert')).toContainText('Не удалось завершить операцию')
  await card.getByRole('button', { name: 'Проверить статус' }).click()
  await expect(card).toContainText('Профиль kivrel подтверждён')
  await expect(card.getByRole('alert')).toBeHidden()
})

test('how much is published to Instagram is saved once, and never over what somebody else has set', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_(CONNECTION_RESET|INVALID_HTTP_RESPONSE)|409/)
  await open(page, service)
  const controls = part(page, 'Автопубликации')
  const limit = controls.getByLabel('Лимит отправок')
  const save = controls.getByRole('button', { name: 'Сохранить параметры' })

  // The form does not accept 21, so saving stays disabled until the 7 is entered.
  await limit.fill('21')
  await expect(save).toBeDisabled()
  await limit.fill('7')
  const path = '/api/v1/admin/integrations/instagram/publications'
  // The 7 is stored, but neither the reply nor the reading after it arrives. Saving again must end
  // in success: the page's own earlier change is not to be taken for somebody else's.
  await service.fault({ method: 'PUT', path, run: true, cut: true })
  await service.fault({ method: 'GET', path, cut: true })
  await save.click()
  await expect(controls.getByRole('alert')).toContainText('Не удалось проверить или сохранить')
  await save.click()
  await expect(controls).toContainText('Параметры публикаций сохранены')

  const { config } = await service.state()
  // A new revision with a limit of 3 plays the part of another administrator's save, which this
  // page has not read yet.
  const others = { ...config.instagram, dailyLimit: 3, revision: crypto.randomUUID() }
  await service.changeConfig({ instagram: others })
  await limit.fill('9')
  // The 9 was typed on top of the older revision. Reloading keeps the draft but must not tie it to
  // the newer revision, or the save would overwrite the 3 without a word.
  await page.reload()
  await expect(limit).toHaveValue('9')
  await save.click()
  await expect(controls.getByRole('alert')).toContainText('изменились в другом окне')
  await expect(limit).toHaveValue('9')
  // The draft is given up first; the refresh can then put the stored 3 into the field.
  await controls.getByRole('button', { name: 'Отменить изменения' }).click()
  await controls.getByRole('button', { name: 'Обновить параметры' }).click()
  await expect(limit).toHaveValue('3')
})
