import { expect } from '../fixtures'
import { heardNotes } from '../heardNotes'
import { dial, hearsTheOther, key, received, talk, test } from './callSteps'

const CHIME = [523, 659, 784, 1047, 523, 659, 784, 1047]
const RINGING_TONE = 425

test('it rings at both ends until somebody answers or declines', async ({ anna, igor }) => {
  const [atAnna, atIgor] = [await heardNotes(anna), await heardNotes(igor)]
  for (const does of ['Отклонить', 'Ответить на'] as const) {
    const before = (await atIgor()).length
    await dial(anna, 'igor')
    await expect.poll(async () => (await atIgor()).slice(before, before + CHIME.length)).toEqual(CHIME)
    await expect.poll(atAnna.isLoudspeakerOpen).toBe(true)

    await key(igor, does).click()
    // The next call may come while this one still fades.
    await expect(key(igor, does)).toBeHidden()
    for (const notes of [atAnna, atIgor]) await expect.poll(notes.isLoudspeakerOpen).toBe(false)
    expect(new Set(await atAnna())).toEqual(new Set([RINGING_TONE]))
    expect(new Set(await atIgor())).toEqual(new Set(CHIME))
  }
})

test('who turns the sound off hears nothing until it is on again, whatever comes', async ({ anna, igor }) => {
  await talk(anna, igor)

  await anna.getByRole('button', { name: 'Выключить звук' }).click()
  await expect.poll(async () => (await received(anna)).level).toBe(0)
  const { loudness } = await received(anna)
  await igor.evaluate(() => lines[0]!.addTrack(captured[0]!.clone(), new MediaStream()))
  await expect.poll(() => anna.evaluate(() => lines[0]!.getReceivers().length)).toBe(2)
  const { packets } = await received(anna)
  await expect.poll(async () => (await received(anna)).packets).toBeGreaterThan(packets + 100)
  expect((await received(anna)).loudness).toBe(loudness)

  await anna.getByRole('button', { name: 'Включить звук' }).click()
  await hearsTheOther(anna)
})
