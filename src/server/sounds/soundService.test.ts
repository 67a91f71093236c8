/*
 * Runs the real sound service and audio session against a fake audio context, which records each
 * note's frequency and times instead of playing it. The service is one object for the whole
 * module, so its context, output, volume and switch live on from test to test, while the
 * recordings start empty. The order therefore matters: the first test lets the device query
 * finish, and until then no sound gets past the service's wait of a second.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { claimCriticalAudioSession, releaseCriticalAudioSession } from './criticalAudioSession'
import { soundService } from './soundService'

/** The browser has its process for sounds ready. */
const start = vi.hoisted(() => {
  // Hoisted above the imports because the service asks for the devices as soon as it is loaded.
  // The promise stays open until `start()` is called, and the service creates no audio context
  // before that.
  let start = () => {}
  const enumerateDevices = () => new Promise<void>(resolve => (start = resolve))
  vi.stubGlobal('navigator', Object.create(navigator, { mediaDevices: { value: { enumerateDevices } } }))
  return () => start()
})

/** The notes that reach the loudspeaker: frequency, beginning and end. */
let heard: [hertz: number, from: number, to: number][]
let peaks: number[]
const cutOff = vi.fn()
/** What the browser says to a sound before anybody has touched the page: nothing. */
let touched: boolean
let waiting: (() => void)[]
let context: FakeAudioContext | undefined

class FakeAudioContext {
  state = 'suspended'
  /**
   * Not zero, so a note scheduled without regard to the context's clock would show up with a
   * negative time.
   */
  currentTime = 5
  destination = {}
  constructor() {
    // eslint-disable-next-line @typescript-eslint/no-this-alias
    context = this
  }
  async resume() {
    // Neither resolves nor fails by itself; the next resume after a touch settles all that wait.
    if (!touched) return new Promise<void>(resolve => waiting.push(resolve))
    await Promise.resolve()
    this.state = 'running'
    for (const go of waiting.splice(0)) go()
  }
  async suspend() {
    this.state = 'suspended'
  }
  createGain() {
    const gain = {
      setValueAtTime() {},
      linearRampToValueAtTime: (value: number) => peaks.push(value),
      exponentialRampToValueAtTime() {},
    }
    return { context: this, gain, connect() {}, disconnect: cutOff }
  }
  createOscillator() {
    const frequency = { value: 0 }
    // In floating point 5.07 - 5 isn't exactly 0.07, hence the rounding.
    const note = (at: number) => Number((at - this.currentTime).toFixed(3))
    return {
      frequency,
      connect() {},
      start: (at: number) => heard.push([frequency.value, note(at), 0]),
      // Each oscillator is started and stopped before the next one is created, so the last entry
      // is the one to complete.
      stop: (at: number) => (heard.at(-1)![2] = note(at)),
    }
  }
}

beforeEach(() => {
  heard = []
  peaks = []
  waiting = []
  touched = true
  vi.stubGlobal('AudioContext', FakeAudioContext)
})
afterEach(() => {
  vi.useRealTimers()
  localStorage.clear()
})

/** A call begins and ends; what was to be heard is gone, and the loudspeaker sleeps. */
const call = () => releaseCriticalAudioSession(claimCriticalAudioSession('call'))

it('opens the loudspeaker at the first touch, without holding up the page, but not during a call', async () => {
  // The click during the call gets no permit and still uses up its one-time listener, so it takes
  // another kind of touch to open the loudspeaker.
  const permit = claimCriticalAudioSession('call')
  window.dispatchEvent(new MouseEvent('click'))
  releaseCriticalAudioSession(permit)
  window.dispatchEvent(new MouseEvent('click'))
  expect(context).toBeUndefined()
  window.dispatchEvent(new KeyboardEvent('keydown'))
  await Promise.resolve()
  expect(context).toBeUndefined()
  start()
  await vi.waitFor(() => expect(context?.state).toBe('running'))
})

it.each([
  ['success', [523, 659, 784]],
  ['error', [260, 220]],
  ['unknown', [1047, 1319]],
])('plays the notes of the sound "%s"', async (kind, notes) => {
  expect(await soundService.play(kind)).toBe(true)
  expect(heard.map(([hertz]) => hertz)).toEqual(notes)
})

it('plays each note at its time, as loud as wanted', async () => {
  soundService.setVolume(0.5)
  expect(await soundService.playMessage()).toBe(true)
  // An end includes the tail: 0 + 0.18 + 0.02 = 0.2 and 0.07 + 0.18 + 0.03 = 0.28.
  expect(heard).toEqual([
    [880, 0, 0.2],
    [1047, 0.07, 0.28],
  ])
  // Peak times volume: 0.2 * 0.5 and 0.12 * 0.5.
  expect(peaks).toEqual([0.1, 0.06])
  soundService.setVolume(1.5)
  expect(localStorage.getItem('soundVolume')).toBe('1')
  soundService.setVolume(-1)
  expect(localStorage.getItem('soundVolume')).toBe('0')
})

it('is silent during a call, for who wants no sounds, and when switched off', async () => {
  const permit = claimCriticalAudioSession('call')
  expect(await soundService.play()).toBe(false)
  releaseCriticalAudioSession(permit)

  localStorage.setItem('user', '{"id":"anna","notify_sound":false}')
  expect(await soundService.play()).toBe(false)
  localStorage.clear()

  soundService.setEnabled(false)
  expect(await soundService.play()).toBe(false)
  soundService.setEnabled(true)
  expect(heard).toEqual([])
  expect(await soundService.play()).toBe(true)
})

it('is cut off when a call begins', async () => {
  expect(await soundService.play()).toBe(true)
  cutOff.mockClear()
  call()
  expect([cutOff.mock.calls.length, context?.state]).toEqual([1, 'suspended'])
})

it('gives way to a call that begins while the loudspeaker wakes up', async () => {
  // Puts the context to sleep first, so that `play` has to wait for it and the claim falls into
  // that wait.
  call()
  const sound = soundService.play()
  const permit = claimCriticalAudioSession('call')
  expect(await sound).toBe(false)
  expect([heard, context?.state]).toEqual([[], 'suspended'])
  releaseCriticalAudioSession(permit)
})

it('gives up a sound that nobody could hear at its time', async () => {
  vi.useFakeTimers()
  call()
  touched = false
  const sounds = [soundService.play(), soundService.play('message')]
  await vi.advanceTimersByTimeAsync(1000)
  expect(await Promise.all(sounds)).toEqual([false, false])

  touched = true
  // This resume also settles the two given up above; three notes in all show that they stay
  // silent.
  expect(await soundService.play('success')).toBe(true)
  await vi.runAllTimersAsync()
  expect(heard).toHaveLength(3)
})

it.each([
  ['incoming', 2500, 8],
  ['outgoing', 5000, 1],
] as const)('rings for an %s call in one loop until it is stopped', async (kind, everyMs, notes) => {
  vi.useFakeTimers()
  const permit = claimCriticalAudioSession('call')
  soundService.playRingtone(kind)
  soundService.playRingtone(kind)
  await vi.advanceTimersByTimeAsync(everyMs)
  // Once at the start and once after the interval; a second loop would double the count.
  expect(heard).toHaveLength(2 * notes)
  cutOff.mockClear()
  soundService.stopRingtone()
  expect(cutOff).toHaveBeenCalledOnce()
  await vi.advanceTimersByTimeAsync(2 * everyMs)
  expect(heard).toHaveLength(2 * notes)
  releaseCriticalAudioSession(permit)
})
