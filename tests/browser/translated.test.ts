import { simulatePageTranslation } from '../../src/shell/start/testTranslation'
import { press } from './daySteps'
import { expect, test } from './fixtures'
import { findHelper } from './requestSteps'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.713, longitude: 20.506, accuracy: 12 } })

test('people whose browsers translate the page see each step that the other takes', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  const anna = await openAs('anna', `/my-requests?request=${requestId}`)
  const igor = await openAs('igor', '/my-responses')
  const chosen = anna.getByRole('heading', { name: 'Помощник выбран' })
  const setOut = igor.getByRole('button', { name: 'Я в пути' })
  for (const text of [chosen, setOut]) {
    await expect(text).toBeVisible()
    await text.page().evaluate(simulatePageTranslation)
    await expect(text.locator('font').first()).toBeVisible()
  }

  await press(igor, 'Я в пути')
  await expect(igor.getByRole('button', { name: 'Я прибыл' })).toBeVisible()
  await expect(anna.getByRole('heading', { name: 'Помощник едет к вам' })).toBeVisible()
  await expect(chosen).toBeHidden()
})
