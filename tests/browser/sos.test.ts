import { connected } from './connected'
import { expect, test } from './fixtures'
import { take } from './requestSteps'

test.use({
  viewport: { width: 1280, height: 800 },
  permissions: ['geolocation'],
  geolocation: { latitude: 54.7265, longitude: 20.4871, accuracy: 12 },
})

test('a request is out after two presses, and a helper sees it', async ({ openAs, service }) => {
  const helper = await openAs('igor', '/map')
  await connected(service, 'igor')
  const page = await openAs('anna', '/my-requests')

  await page.getByRole('button', { name: 'Срочная помощь' }).click()
  await page.getByRole('button', { name: 'Прокол колеса' }).click()

  await expect(page.getByRole('heading', { name: 'Пока нет откликов' })).toBeVisible()
  await expect(page.getByText('Заявка опубликована')).toBeVisible()
  await expect(helper.getByRole('alertdialog', { name: 'Прокол колеса' })).toBeVisible()
  expect((await service.state()).requests).toMatchObject([
    {
      problem_type: 'tire',
      amount: 500,
      description: 'Прокол колеса. Срочная заявка, отправлена кнопкой SOS.',
      address: 'Советский проспект, 43, Калининград',
      latitude: 54.7265,
      longitude: 20.4871,
    },
  ])

  // Whoever presses it once more learns that the first one is still out.
  await page.getByRole('link', { name: 'Главная', exact: true }).click()
  await page.getByRole('button', { name: 'Срочная помощь' }).click()
  await page
    .getByRole('dialog', { name: 'У вас уже есть заявка' })
    .getByRole('link', { name: 'Ваша заявка' })
    .click()
  await expect(page.getByRole('heading', { name: 'Пока нет откликов' })).toBeVisible()

  // What ends while they look is no longer in their way.
  await page.getByRole('link', { name: 'Главная', exact: true }).click()
  await page.getByRole('button', { name: 'Срочная помощь' }).click()
  await expect(page.getByRole('dialog', { name: 'У вас уже есть заявка' })).toBeVisible()
  const { requests } = await service.state()
  await take(service, 'anna', `/help-requests/${requests[0]!.id}/cancel`, { reason: 'Завелась' })
  await expect(page.getByRole('dialog', { name: 'Что случилось?' })).toBeVisible()
})

test('after a lost reply it says where to look, and no second request comes to be', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|409|API request failed/)
  const page = await openAs('anna', '/cases')
  await service.fault({ method: 'POST', path: '/api/v1/help-requests', run: true, cut: true })

  await page.getByRole('button', { name: 'Срочная помощь' }).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('button', { name: 'Нужна буксировка' }).click()
  await expect(dialog.getByRole('status')).toContainText('Проверьте «Мои заявки»')

  await dialog.getByRole('button', { name: 'Нужна буксировка' }).click()
  await expect(dialog.getByRole('status')).toContainText('У вас уже есть активная заявка.')
  await expect(dialog.getByRole('link', { name: 'Мои заявки' })).toBeVisible()
  expect((await service.state()).requests).toHaveLength(1)

  await page.keyboard.press('Escape')
  await expect(page.getByRole('button', { name: 'Срочная помощь' })).toBeFocused()
})

test('somebody who is writing the detailed request already comes back to it', async ({ openAs }) => {
  const page = await openAs('anna', '/create-request')
  await page.getByRole('button', { name: 'Срочная помощь' }).click()
  await page.getByRole('link', { name: 'Подробная заявка' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(page).toHaveURL('/create-request')
})

test('it is at hand also where a screen has no header of its own, or a window is low', async ({ openAs }) => {
  const page = await openAs('anna', '/cases')
  const sos = page.getByRole('button', { name: 'Срочная помощь' })
  await page.setViewportSize({ width: 844, height: 390 })
  await expect(sos).toBeInViewport()
  for (const address of ['/legal', '/delete-account', '/nowhere']) {
    await page.goto(address)
    await sos.click()
    await expect(page.getByRole('dialog', { name: 'Что случилось?' })).toBeVisible()
  }
})

test('whoever can’t be located is led to the detailed request', async ({ openAs }) => {
  const page = await openAs('anna', '/cases')
  await page.context().clearPermissions()
  await page.getByRole('button', { name: 'Срочная помощь' }).click()
  await page.getByRole('button', { name: 'Прокол колеса' }).click()
  await expect(page.getByRole('dialog').getByRole('status')).toContainText(
    'Не удалось точно определить, где вы',
  )
  await expect(page.getByRole('link', { name: 'Подробная заявка' })).toBeFocused()
})
