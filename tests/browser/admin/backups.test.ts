import { createHash } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

const rows = (page: Page) => page.getByRole('table', { name: 'Копии базы данных' }).getByRole('row')

test('a backup is restored once, though the reply is lost, and nobody has to sign in again @desktop', async ({
  page,
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_(CONNECTION_RESET|INVALID_HTTP_RESPONSE)/)
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/backups')
  await expect(rows(page)).toHaveCount(4)
  await page.getByRole('button', { name: 'Создать копию' }).click()
  await expect(page.getByText('Резервная копия создана и подтверждена сервером.')).toBeVisible()
  await expect(rows(page)).toHaveCount(5)

  const driver = await openAs('anna', '/dashboard')
  const card = (title: string) => driver.getByText(title)
  await expect(card('АЗС «Маяк»')).toBeVisible()
  await service.change('dashboardBlocks', '1', { title: 'Стёрто по ошибке' })
  await driver.reload()
  await expect(card('Стёрто по ошибке')).toBeVisible()

  const restore = rows(page).nth(1).getByRole('button', { name: 'Восстановить' })
  await restore.click()
  const dialog = page.getByRole('dialog', { name: 'Восстановить эту резервную копию?' })
  const name = dialog.getByLabel('Точное имя резервной копии')
  const wanted = await dialog.locator('code').innerText()
  const confirm = dialog.getByRole('button', { name: 'Подтвердить восстановление' })
  await name.fill(wanted.toUpperCase())
  await expect(confirm).toBeDisabled()
  await name.fill(wanted)
  await service.fault({ method: 'POST', path: '/api/v1/admin/backup/restore', run: true, cut: true })
  await confirm.click()
  await expect(dialog.getByRole('alert')).toContainText('Сначала посмотрите последние заявки')
  await expect(name).toHaveValue('')
  await expect(card('АЗС «Маяк»'), 'the driver sees what is restored').toBeVisible()

  await service.change('dashboardBlocks', '1', { title: 'Мойка «Волна»' })
  await page.reload()
  await restore.click()
  await expect(dialog.getByRole('status')).toContainText('сервер не подтвердил')
  await name.fill(wanted)
  await page.keyboard.press('Enter')
  await expect(page.getByText('база не заменялась второй раз')).toBeVisible()
  await driver.reload()
  await expect(card('Мойка «Волна»'), 'what people have done since').toBeVisible()
})

test('a backup is downloaded as it is, or not at all', async ({ page, service, allowErrors }) => {
  allowErrors(/ERR_(CONNECTION_RESET|INVALID_HTTP_RESPONSE)/)
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/backups')
  const download = rows(page).nth(1).getByRole('button', { name: 'Скачать' })
  await service.fault({ path: '/api/v1/admin/backup/download', body: 'cut short' })
  await download.click()
  await expect(page.getByText('Не удалось безопасно скачать резервную копию.')).toBeVisible()

  const coming = page.waitForEvent('download')
  await download.click()
  const file = await coming
  expect(file.suggestedFilename()).toMatch(/^backup-.+\.dump$/)
  const { token } = await service.adminSession()
  const kept = await fetch(
    `${service.origin}/api/v1/admin/backup/download?file=${file.suggestedFilename()}`,
    {
      headers: { Authorization: `Bearer ${token}` },
    },
  )
  const print = (bytes: Buffer) => createHash('sha256').update(bytes).digest('hex')
  expect(print(await readFile(await file.path()))).toBe(print(Buffer.from(await kept.arrayBuffer())))
})
