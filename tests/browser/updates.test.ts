import type { BrowserContext, Page } from '@playwright/test'
import { afterALook } from './finger'
import { expect, test } from './fixtures'
import { pretendToBeAPhone } from './nativeShell'
import type { TestService } from './service'

const running = { id: 'running', version: '1.3.367' }
const newer = { id: 'newer', version: '1.3.368' }

const updater = {
  notifyAppReady: {},
  setMultiDelay: {},
  cancelDelay: {},
  current: { bundle: running, native: '1.3.360' },
  getBuiltinVersion: { version: '1.3.360' },
  getNextBundle: { bundle: null },
  getLatest: { url: 'https://updates.kivrel.example/newer.zip', version: newer.version, checksum: 'abc' },
  download: newer,
  next: newer,
  set: {},
  reload: {},
}

/** Opens the application on a phone that keeps its updates; from then on the phone may tell of them. */
async function open(
  { context, service, page }: { context: BrowserContext; service: TestService; page: Page },
  answers = {},
) {
  await pretendToBeAPhone(context, service, { CapacitorUpdater: { ...updater, ...answers } })
  await page.goto('/')
  await expect.poll(() => calls(page, 'notifyAppReady')).toHaveLength(1)
}

const tell = (page: Page, event: string, told?: object) =>
  page.evaluate(([event, told]) => tellNative(`CapacitorUpdater.${event}`, told), [event, told] as const)
const calls = (page: Page, operation: string) =>
  page.evaluate(
    operation =>
      nativeCalls.filter(([name]) => name === `CapacitorUpdater.${operation}`).map(call => call[1]),
    operation,
  )

test('a queued update is applied by a press', async ({ context, service, page }) => {
  await open({ context, service, page }, { getNextBundle: newer })
  const overlay = page.getByRole('dialog', { name: 'Готово!' })
  await expect(overlay).toContainText('v1.3.368')
  await overlay.getByRole('button', { name: 'Перезагрузить приложение' }).click()
  await expect(page.getByRole('dialog', { name: 'Устанавливаем...' })).toBeVisible()
  expect(await calls(page, 'set')).toEqual([{ id: 'newer' }])
})

test('an update that only a store has leads there', async ({ context, service, page }) => {
  await open({ context, service, page })
  await tell(page, 'majorAvailable', { version: '2.0.0' })
  const overlay = page.getByRole('dialog', { name: 'Нужен APK' })
  await expect(overlay.getByRole('link', { name: 'RuStore' })).toHaveAttribute('href', /^https:/)
  await overlay.getByRole('button', { name: 'Пропустить' }).click()
  await expect(overlay).toBeHidden()
})

test('nothing covers a call, and what there is to say comes after it', async ({ context, service, page }) => {
  await open({ context, service, page })
  const overlay = page.getByRole('dialog')
  await tell(page, 'majorAvailable', { version: '2.0.0' })
  await expect(overlay).toContainText('Нужен APK')
  const setCall = (active: boolean) =>
    page.evaluate(active => {
      window.__kivrelCriticalSessionActive = active
      dispatchEvent(new CustomEvent('kivrel:critical-session', { detail: { active } }))
    }, active)
  await setCall(true)
  await expect(overlay).toBeHidden()
  await tell(page, 'updateFailed')
  await expect(overlay).toBeHidden()
  await setCall(false)
  await expect(overlay).toContainText('Упс! Ошибка')
})

test('after a failed update people go on or try again', async ({ context, service, page }) => {
  await open({ context, service, page })
  const failure = page.getByRole('dialog', { name: 'Упс! Ошибка' })
  await tell(page, 'updateFailed', { message: 'Нет места на телефоне' })
  await expect(failure).toContainText('Нет места на телефоне')
  await failure.getByRole('button', { name: 'Пропустить' }).click()
  await expect(failure).toBeHidden()

  await tell(page, 'updateFailed')
  await failure.getByRole('button', { name: 'Попробовать снова' }).click()
  await expect(page.getByRole('dialog', { name: 'Готово!' })).toContainText('v1.3.368')
  expect(await calls(page, 'download')).toEqual([updater.getLatest])
  expect(await calls(page, 'next')).toEqual([{ id: 'newer' }])
})

test('the phone keeps its release while a request is half-written', async ({
  context,
  service,
  page,
  signIn,
}) => {
  const here = { latitude: 54.7265, longitude: 20.4871, accuracy: 12, source: 'gps', confidence: 90 }
  const plugins = { CapacitorUpdater: updater, SmartLocation: { getLocation: here } }
  await pretendToBeAPhone(context, service, plugins)
  await signIn(page, 'anna')
  await page.goto('/create-request')
  /** For hours: right after the start it does so for two minutes in any case. */
  const isKept = () =>
    page.evaluate(() => {
      const delay = nativeCalls.findLast(([operation]) => operation.endsWith('Delay'))![1]
      const [until] = (delay?.delayConditions ?? []) as { value: string }[]
      return until !== undefined && Date.parse(until.value) > Date.now() + 3_600_000
    })
  const next = page.getByRole('button', { name: 'Далее' })
  await expect(next).toBeEnabled()
  expect(await isKept()).toBe(false)

  await page.getByRole('radio', { name: 'Прокол колеса' }).click()
  await expect.poll(isKept).toBe(true)
  await next.click()
  await page.getByRole('radio', { name: 'Замена колеса' }).click()
  await next.click()
  await next.click(afterALook)
  await page.getByRole('button', { name: 'Создать заявку' }).click(afterALook)
  await expect(page.getByText('Заявка создана')).toBeVisible()
  await expect.poll(isKept).toBe(false)
})
