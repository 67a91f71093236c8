import { expect, test } from './fixtures'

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

test('who is no longer ready in one tab is followed through no other', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/401/)
  const count = async () => (await service.received({ path: '/api/v1/location/update' })).length
  const page = await openAs('igor', '/profile')
  await expect.poll(count).toBe(1)
  const other = await page.context().newPage()
  await other.clock.install()
  await other.goto('/profile')
  await expect.poll(count).toBe(2)

  await page.getByText('Готов помогать').click()
  await expect.poll(async () => (await service.received({ method: 'PATCH' })).length).toBe(1)
  await expect(page.getByRole('switch')).not.toBeChecked()
  await service.forgetReceived()
  await other.clock.fastForward(10_000)
  // Whatever is taken up again with a renewed token would be so now.
  await service.tokens('expire')
  await other.getByRole('link', { name: 'Карта', exact: true }).click()
  await expect.poll(async () => (await service.received({ path: '/api/v1/auth/refresh' })).length).toBe(1)
  await other.waitForTimeout(1000)
  expect(await count()).toBe(0)
})
