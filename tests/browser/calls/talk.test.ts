import { expect } from '../fixtures'
import { hangUp, isOver, talk, test } from './callSteps'

test('somebody calls, both hear each other, and afterwards nothing listens any more', async ({
  anna,
  igor,
}) => {
  await talk(anna, igor)

  await hangUp(igor)
  await isOver(anna, igor)
})

test('whoever is called for the first time hears the caller, whose offer comes before all that a call needs', async ({
  anna,
  igor,
  service,
}) => {
  await service.changeConfig({ callOffersWait: false })
  const offers = async () =>
    (await service.received({ method: 'POST' })).filter(({ path }) => path?.endsWith('/sdp'))
  await igor.route('**/assets/CallRoom-*.js', async route => {
    await expect.poll(offers).toHaveLength(1)
    await route.continue()
  })
  await talk(anna, igor)
})
