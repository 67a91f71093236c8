import { expect, test } from './fixtures'
import { letPass } from './letPass'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.713, longitude: 20.506, accuracy: 12 } })

test('a readiness that could not be saved is told beside its switch, for as long as it holds', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/500/)
  const page = await openAs('anna', '/profile')
  const ready = page.getByText('Готов помогать')
  const failure = page.getByRole('banner').getByRole('alert')
  await service.fault({ method: 'PATCH', path: '/api/v1/auth/profile', status: 500, body: {} })
  await ready.click()
  await expect(failure).toHaveText('Не удалось изменить готовность. Попробуйте ещё раз.')
  await ready.click()
  await expect(failure).toBeHidden()
  await expect(page.getByRole('switch')).toBeChecked()
})

test('who is no longer ready in one tab is followed through no other', async ({ openAs, service }) => {
  const count = () => service.countReceived({ path: '/api/v1/location/update' })
  const page = await openAs('anna')
  const followed = await page.context().newPage()
  await followed.clock.install()
  await followed.goto('/profile')
  await followed.getByText('Готов помогать').click()
  await expect(followed.getByRole('switch')).toBeChecked()
  expect(await count()).toBeGreaterThan(0)

  await page.goto('/profile')
  await expect(page.getByRole('switch')).toBeChecked()
  await page.getByText('Готов помогать').click()
  await expect(page.getByRole('switch')).not.toBeChecked()
  await service.forgetReceived()
  await letPass(followed, 30)
  expect(await count()).toBe(0)
})
