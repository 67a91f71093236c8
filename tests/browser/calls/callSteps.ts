import type { BrowserContext, Page } from '@playwright/test'
import { idOf, type PersonKey } from '../../../local-service/demo'
import { connected } from '../connected'
import { expect, test as base } from '../fixtures'
import type {} from '../../../src/shell/root/windowEntries'

declare global {
  /** Every line of this page to another device, the newest last. */
  var lines: RTCPeerConnection[]
  /** All that microphones and cameras have given to this page. */
  var captured: MediaStreamTrack[]
}

interface Fixtures {
  /** Opens the application for somebody who can be called from then on, on a device that is made ready before. */
  openReachable: (
    person: PersonKey,
    path?: string,
    makeReady?: (device: BrowserContext) => Promise<void>,
  ) => Promise<Page>
  anna: Page
  igor: Page
}

export const test = base.extend<Fixtures>({
  permissions: ['microphone', 'camera'],
  openReachable: ({ openAs, service, allowErrors }, use) => {
    // Word that was on its way when the other person ended the call.
    allowErrors(/409 .*\/calls\/[^/]+\/(sdp|ice-candidate)/)
    return use(async (person, path = '/', makeReady) => {
      const page = await openAs(person, 'about:blank')
      await watchMedia(page.context())
      await makeReady?.(page.context())
      await page.goto(path)
      await connected(service, person)
      return page
    })
  },
  anna: async ({ openReachable }, use) => use(await openReachable('anna')),
  igor: async ({ openReachable }, use) => use(await openReachable('igor')),
})

/** For pages opened from now on: `received` and `openDevices` look at what it keeps. */
const watchMedia = (context: BrowserContext) =>
  context.addInitScript(() => {
    globalThis.lines = []
    globalThis.captured = []
    const Line = RTCPeerConnection
    globalThis.RTCPeerConnection = class extends Line {
      constructor(configuration?: RTCConfiguration) {
        super(configuration)
        lines.push(this)
      }
    }
    const devices = navigator.mediaDevices
    // An empty page has none.
    if (!devices) return
    const getUserMedia = devices.getUserMedia.bind(devices)
    devices.getUserMedia = async constraints => {
      const stream = await getUserMedia(constraints)
      captured.push(...stream.getTracks())
      return stream
    }
  })

/** As any button does that calls somebody. */
export async function dial(page: Page, person: PersonKey, type: 'audio' | 'video' = 'audio') {
  await page.waitForFunction(() => '__initiateCall' in window)
  await page.evaluate(([id, type]) => void window.__initiateCall!(id, type), [idOf(person), type] as const)
}

/** How much of the other's voice and picture has truly arrived. */
export const received = (page: Page) =>
  page.evaluate(async () => {
    const stats = (await lines.at(-1)?.getStats()) ?? new Map()
    const inbound = [...stats.values()].filter(({ type }) => type === 'inbound-rtp')
    const sum = (field: string) => inbound.reduce((total, report) => total + (report[field] ?? 0), 0)
    return {
      packets: sum('packetsReceived'),
      loudness: sum('totalAudioEnergy'),
      /** Now. It falls to 0 only a second after the last sound, and until then `loudness` still grows. */
      level: sum('audioLevel'),
      pictures: sum('framesDecoded'),
    }
  })

/** Until more of the other's voice arrives than until now. */
export async function hearsTheOther(page: Page) {
  const { loudness } = await received(page)
  await expect.poll(async () => (await received(page)).loudness).toBeGreaterThan(loudness)
}

/** Until more of the other's picture arrives than until now. */
export async function seesTheOther(page: Page) {
  const { pictures } = await received(page)
  await expect.poll(async () => (await received(page)).pictures).toBeGreaterThan(pictures)
}

/** The microphones and cameras that are still on. */
const openDevices = (page: Page) =>
  page.evaluate(() => captured.filter(({ readyState }) => readyState === 'live').map(({ kind }) => kind))

/** The buttons of a call, by what they do. */
export const key = (page: Page, does: 'Ответить на' | 'Отклонить' | 'Завершить') =>
  page.getByRole('button', { name: `${does} звонок` })

/** Anna calls, Igor answers, and both hear each other. */
export async function talk(anna: Page, igor: Page, type?: 'audio' | 'video') {
  await dial(anna, 'igor', type)
  await key(igor, 'Ответить на').click()
  for (const page of [anna, igor]) await hearsTheOther(page)
}

/** A press that comes right after the one that has called or answered counts for nothing. */
export const hangUp = (page: Page) =>
  expect(async () => {
    if (await key(page, 'Завершить').isVisible()) await key(page, 'Завершить').click()
    await expect(key(page, 'Завершить')).toBeHidden({ timeout: 1000 })
  }).toPass()

/** The call has ended here: nobody rings or talks, nothing listens, and other sounds are allowed again. */
export async function isOver(...pages: Page[]) {
  for (const page of pages) {
    await expect(key(page, 'Завершить').or(key(page, 'Ответить на'))).toBeHidden()
    const left = await page.evaluate(() => ({
      lines: lines.filter(({ signalingState }) => signalingState !== 'closed').length,
      isSilenced: Boolean(window.__kivrelCriticalSessionActive),
    }))
    expect({ ...left, devices: await openDevices(page) }).toEqual({
      lines: 0,
      isSilenced: false,
      devices: [],
    })
  }
}
