/*
 * Operates the car's controls through their confirmation dialogs and checks that one confirmation
 * leads to one action. `run` finds the button of an action and `question` the dialog that belongs
 * to it, so the tests can tell which action is being asked about. The second test takes the
 * browser's clock into its own hands, to let a preparation expire and to halt a command halfway.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { stopTime } from '../letPass'
import { signInAdmin } from '../signInAdmin'
import type { TestService } from '../service'

const run = (page: Page, name: string) => page.getByRole('button', { name: `Выполнить ${name}` })
const question = (page: Page, name: string) =>
  page.getByRole('dialog', { name: `Подтверждение действия ${name}` })

async function open(page: Page, service: TestService) {
  await signInAdmin(page, service)
  await page.goto('/vehicle')
  await page.getByRole('tab', { name: 'Управление' }).click()
}

test('the car does what somebody has confirmed, once, and says so @desktop', async ({ page, service }) => {
  await open(page, service)
  const unlock = run(page, 'Открыть замки')
  // The second half of the double click must not confirm the question that the first half opens:
  // the locks are still open afterwards.
  await run(page, 'Закрыть замки').dblclick()
  await expect(question(page, 'Закрыть замки')).toBeVisible()
  await expect(page.getByText('Замки открыты')).toBeVisible()

  // Another action takes its place, and can be given up from anywhere.
  await unlock.press('Enter')
  await expect(question(page, 'Закрыть замки')).toBeHidden()
  await expect(question(page, 'Открыть замки')).toBeFocused()
  // Escape closes the question and returns focus to the button that opened it.
  await page.keyboard.press('Escape')
  await expect(unlock).toBeFocused()

  await run(page, 'Закрыть замки').press('Enter')
  // Two clicks on the confirmation must give a single command; the log is checked for exactly one
  // entry below.
  await question(page, 'Закрыть замки').getByRole('button', { name: 'Выполнить' }).dblclick()
  await expect(page.getByRole('status').filter({ hasText: 'машина подтвердила изменение' })).toBeVisible()
  await expect(run(page, 'Закрыть замки')).toBeFocused()
  await expect(page.getByText('Замки закрыты')).toBeVisible()
  await expect(page.getByText(/Закрыть замки · выполнено/)).toHaveCount(1)
})

test('a new engine profile needs all that it asks for, at the moment when it is confirmed', async ({
  page,
  service,
}) => {
  // Installed before the page is opened, so that the page's timers run on this clock from the
  // start and can be moved later.
  await page.clock.install()
  await open(page, service)
  const profile = run(page, 'Профиль двигателя (демо)')
  const asked = question(page, 'Профиль двигателя (демо)')
  const confirm = asked.getByRole('button', { name: 'Подтвердить и выполнить' })
  const driving = page.getByRole('switch', { name: 'Симулятор: машина едет' })

  await profile.press('Enter')
  // The choice is locked while the question is open, so that what is confirmed is what was asked.
  await expect(page.getByLabel('Профиль', { exact: true })).toBeDisabled()
  // Each round confirms too early, is sent to the first condition still unmet and ticks it with
  // the space bar. The next round therefore lands on the next one, and after four rounds the boxes
  // are all ticked.
  for (const missing of [/Я понимаю/, /сервисный режим/, /зарядное устройство/, /Сохранена копия/]) {
    await confirm.press('Enter')
    await expect(asked.getByRole('status')).toHaveText(/Отметьте, что понимаете|Нужны остановка/)
    await expect(asked.getByRole('checkbox', { name: missing })).toBeFocused()
    await page.keyboard.press('Space')
  }
  // The boxes are ticked by now, yet the car starts moving: its state counts at the moment of
  // confirming, not when the question was opened.
  await driving.check()
  await confirm.press('Enter')
  await expect(asked.getByRole('status')).toHaveText('Машина должна стоять.')
  await driving.uncheck()
  // After two minutes and one second the preparation has expired, and confirming leaves the
  // profile at stock.
  await page.clock.fastForward('02:01')
  await confirm.press('Enter')
  await expect(page.getByRole('status').filter({ hasText: 'Подготовка устарела' })).toBeVisible()
  await expect(page.getByText('Профиль двигателя: stock')).toBeVisible()

  // Ticks the conditions in one go for the steps that are not about them. `all()` does not wait,
  // so the question has to be open once Enter has been pressed.
  async function ask() {
    await profile.press('Enter')
    for (const condition of await asked.getByRole('checkbox').all()) await condition.check()
  }
  await ask()
  await confirm.press('Enter')
  await expect(page.getByText('Профиль двигателя: eco-2026a')).toBeVisible()

  await test.step('and a car that is at work can be stopped', async () => {
    await page.getByLabel('Профиль', { exact: true }).selectOption('stock')
    await ask()
    // Time stops before the confirmation; otherwise the command could finish before it is
    // cancelled. The profile then stays at eco-2026a instead of returning to stock.
    await stopTime(page)
    await confirm.press('Enter')
    await expect(asked.getByRole('status')).toHaveText('Машина выполняет команду…')
    await asked.getByRole('button', { name: 'Отмена' }).press('Enter')
    await expect(page.getByRole('status').filter({ hasText: 'Остановлено' })).toBeVisible()
    await expect(profile).toBeFocused()
    await expect(page.getByText('Профиль двигателя: eco-2026a')).toBeVisible()
  })
})
