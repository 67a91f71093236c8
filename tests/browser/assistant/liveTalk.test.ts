/*
 * Holds spoken conversations with the assistant and checks how they begin, go on and end. A tone
 * takes the place of the microphone, and a meter in front of the loudspeaker tells whether an
 * answer is heard. The fixture opens the dialog with these in place, and the tests then begin a
 * talk, disturb it or hinder it. Afterwards they compare what is still on: the microphone, the
 * screen lock and the flag that a critical session is active. Steps within one test share a page
 * and a service, so what one step changes can reach the next.
 */
import type { Page } from '@playwright/test'
import { lookAway } from '../assistantSteps'
import { dial } from '../calls/callSteps'
import { connected } from '../connected'
import { expect, test as base } from '../fixtures'
import type { TestService } from '../service'
import { pretendVoice, speak } from './pretendedVoice'

const button = (page: Page, name: string) => page.getByRole('button', { name })
const startButton = (page: Page) => button(page, 'Начать разговор')
const endButton = (page: Page) => button(page, 'Завершить')
const failure = (page: Page) => page.getByRole('alert').getByText('Разговор остановлен, микрофон отключён.')

/**
 * Limits each wait inside an attempt to five seconds, so that a talk that has died is given up and
 * the next attempt can begin.
 */
const SOON = { timeout: 5000 }

/** By a key: a second click at the same place would count only after a moment. */
const begin = (page: Page) => startButton(page).press('Enter', SOON)

/**
 * Begins a talk and goes on with it. A page that stands still for a moment ends its talk, and a busy machine lets it:
 * then all of it is tried again.
 */
const talk = (page: Page, goOn = async (_ask: () => Promise<void>) => {}) =>
  expect(async () => {
    // An attempt that failed halfway may have left its talk running, and then there would be no
    // button to begin another.
    if (await endButton(page).isVisible()) await endButton(page).click()
    // Listening starts before the key is pressed, as the socket may open at once. The address is
    // compared because the page can have other sockets.
    const begun = page.waitForEvent('websocket', { predicate: isRelay, ...SOON })
    await begin(page)
    const relay = await begun
    await expect(page.getByText('Микрофон включён')).toBeVisible(SOON)
    // The caller gets a function that speaks and returns once the relay has reported hearing it.
    // The wait for that frame again starts before the voice does.
    await goOn(async () => {
      const heard = relay.waitForEvent('framereceived', { predicate: saysThatItHears, ...SOON })
      await speak(page, true)
      await heard
    })
  }).toPass()
const isRelay = (socket: { url(): string }) => socket.url().endsWith('/v1/realtime')
const saysThatItHears = ({ payload }: { payload: string | Buffer }) => payload.includes('speech_started')

/**
 * Asks every 50 milliseconds, since the meter knows just the latest samples and a short sound
 * could fall between slower questions.
 */
const loudnessOf = (page: Page) =>
  expect.poll(() => page.evaluate(() => loudness()), { intervals: [50], ...SOON })
const isAnswered = (page: Page) => loudnessOf(page).toBeGreaterThan(0.05)

/**
 * Looks through each track and lock taken since the page was loaded, so one left over from an
 * earlier talk shows up too. The flag may be undefined, and Boolean makes that false for the
 * comparison.
 */
const whatIsOn = (page: Page) =>
  page.evaluate(() => ({
    microphone: voice.tracks.some(({ readyState }) => readyState === 'live'),
    screenLock: screenLocks.some(({ released }) => !released),
    silenceForOthers: Boolean(window.__kivrelCriticalSessionActive),
  }))
const leavesNothingOn = (page: Page) =>
  expect.poll(() => whatIsOn(page)).toEqual({ microphone: false, screenLock: false, silenceForOthers: false })

const test = base.extend<{ dmitry: Page }>({
  /** The assistant's dialog is open. */
  dmitry: async ({ openAs, service }, use) => {
    await service.reset('demo')
    // Opened empty first: the pretended voice reaches only pages loaded after it was added, and
    // the profile has to be one of them.
    const page = await openAs('dmitry', 'about:blank')
    await pretendVoice(page.context())
    await page.goto('/profile#assistant')
    await expect(startButton(page)).toBeVisible()
    await use(page)
  },
})

test('what is asked aloud is answered aloud, until somebody speaks again or presses a button', async ({
  dmitry: page,
}) => {
  await talk(page, async ask => {
    await ask()
    await speak(page, false)
    await isAnswered(page)

    // Speaks into the answer, which must fall silent while the tone is still on. Once the tone
    // stops, a new answer is heard.
    await ask()
    await loudnessOf(page).toBe(0)
    await speak(page, false)
    await isAnswered(page)

    await button(page, 'Прервать ответ').click()
    await loudnessOf(page).toBe(0)
    // Interrupting an answer ends its sound but not the talk, so everything belonging to the talk
    // is still on.
    expect(await whatIsOn(page)).toEqual({ microphone: true, screenLock: true, silenceForOthers: true })
  })
  await endButton(page).click()
  await leavesNothingOn(page)
  await expect(failure(page)).toBeHidden()
})

type Disturb = (page: Page, service: TestService) => Promise<unknown>

/**
 * Withdrawn consent comes last because it isn't given back, and a talk couldn't begin after it.
 */
const endings: [how: string, disturb: Disturb][] = [
  ['the other end hangs up', (_, service) => service.disturbTalks({ close: true })],
  ['the other end fails', (_, service) => service.disturbTalks({ event: { type: 'error' } })],
  [
    'the microphone is unplugged',
    page =>
      page.evaluate(() => {
        // The newest track belongs to the current talk. Stopping a track from a script fires no
        // event, so the one that a browser sends for an unplugged device is sent by hand.
        const microphone = voice.tracks.at(-1)!
        microphone.stop()
        microphone.dispatchEvent(new Event('ended'))
      }),
  ],
  ['the network is gone', page => page.context().setOffline(true)],
  [
    'consent is withdrawn on another device',
    (_, service) => service.changeConfig({ liveVoiceAvailable: false }),
  ],
]

test('whatever breaks a talk off, the person is told, and nothing stays on', async ({
  dmitry: page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED/)
  for (const [how, disturb] of endings) {
    await test.step(how, async () => {
      await talk(page)
      await disturb(page, service)
      await expect(failure(page)).toBeVisible()
      await leavesNothingOn(page)
      // Brings the network back for the next ending, and changes nothing for those that never lost
      // it.
      await page.context().setOffline(false)
    })
  }
})

const hindrances: [what: string, hinder: Disturb][] = [
  [
    'a ticket for elsewhere',
    (_, service) => service.disturbTalks({ ticket: { url: 'wss://other.example/v1/realtime' } }),
  ],
  ['a ticket that nobody knows', (_, service) => service.disturbTalks({ ticket: { ticket: 'un.known' } })],
  [
    'an assistant that could carry something out',
    (_, service) => service.disturbTalks({ session: { tools: ['call'] } }),
  ],
  ['a time that is over at once', (_, service) => service.disturbTalks({ ticket: { maxSeconds: 1 } })],
  ['a microphone that is denied', page => page.evaluate(() => void (voice.refuse = true))],
  [
    'a browser that doesn’t load what takes the sound',
    page =>
      page.evaluate(() => {
        AudioWorklet.prototype.addModule = () => Promise.reject(new DOMException('Not loaded', 'AbortError'))
      }),
  ],
  ['a service that refuses it', (_, service) => service.changeConfig({ liveVoiceAvailable: false })],
]

test('a talk that can’t come about ends with a word of it, and nothing stays on', async ({
  dmitry: page,
  service,
  allowErrors,
}) => {
  allowErrors(/WebSocket|403/)
  for (const [what, hinder] of hindrances) {
    await test.step(what, async () => {
      await hinder(page, service)
      // Begins without the retries of a whole talk, which would keep on trying for a success that
      // can't come.
      await begin(page)
      await expect(failure(page)).toBeVisible()
      await leavesNothingOn(page)
    })
  }
})

test('a double press does what one does, though other buttons lie below the second', async ({
  dmitry: page,
}) => {
  await page.setViewportSize({ width: 844, height: 390 })
  await startButton(page).dblclick()
  // The second press of the pair has not ended the talk that the first began.
  await expect(endButton(page)).toBeVisible()
  // It lies where the talk was begun, and so near a press counts only after a moment.
  await page.waitForTimeout(600)
  await endButton(page).dblclick({ position: { x: 300, y: 10 } })
  await expect(startButton(page)).toBeVisible()
  // Had the second press begun another talk, its microphone would be on.
  await leavesNothingOn(page)
})

test('whoever looks away ends the talk', async ({ dmitry: page }) => {
  await talk(page)
  await lookAway(page, true)
  await leavesNothingOn(page)
})

test('a call rings and ends the talk', async ({ dmitry, openAs, service }) => {
  const anna = await openAs('anna')
  // Anna's browser has no pretended voice, so her side of the call needs the real permission.
  await anna.context().grantPermissions(['microphone'])
  // Both have to be connected before she dials, or the call might find nobody to ring.
  for (const person of ['anna', 'dmitry'] as const) await connected(service, person)
  await talk(dmitry)
  await dial(anna, 'dmitry')
  await expect(button(dmitry, 'Ответить на звонок')).toBeVisible()
  // The microphone is released while it rings, but the critical session goes on, now for the call.
  // The screen lock is left out of the comparison.
  expect(await whatIsOn(dmitry)).toMatchObject({ microphone: false, silenceForOthers: true })
})
