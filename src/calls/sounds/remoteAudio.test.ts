import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createRemoteAudioPlayback } from './remoteAudio'

const voice = () => {
  const track = { enabled: true }
  return { getAudioTracks: () => [track] } as unknown as MediaStream
}

/** Whether the browser lets the page play without an element. */
let isTouched: boolean
const close = vi.fn(async () => {})
class FakeContext {
  destination = {}
  resume = () => (isTouched ? Promise.resolve() : new Promise(() => {}))
  createMediaStreamSource = () => ({ connect: () => {} })
  close = close
}

let element: HTMLAudioElement
const play = vi.fn()
const states: string[] = []
const listen = () =>
  createRemoteAudioPlayback({
    getAudioElement: () => element,
    onStateChange: ({ status }) => states.at(-1) !== status && states.push(status),
  })

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('AudioContext', FakeContext)
  isTouched = true
  states.length = 0
  element = Object.assign(document.createElement('audio'), { play, pause: () => {} })
  // This browser has no streams to hold.
  Object.defineProperty(element, 'srcObject', { writable: true, value: null })
  play.mockReset().mockResolvedValue(undefined)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it('waits for the element, and plays the newest voice in it', async () => {
  const ready = element
  element = null!
  const playback = listen()
  playback.activate(voice())
  await vi.advanceTimersByTimeAsync(250)
  element = ready
  await vi.advanceTimersByTimeAsync(50)
  expect(playback.state).toMatchObject({ status: 'playing', method: 'media-element', attempt: 1 })

  const newer = voice()
  playback.activate(newer)
  await vi.advanceTimersByTimeAsync(0)
  expect(element.srcObject).toBe(newer)
  playback.clear()
  expect([element.srcObject, playback.state.status]).toEqual([null, 'idle'])
})

it('plays without the element when that refuses ten times', async () => {
  play.mockRejectedValue(new Error('not now'))
  const playback = listen()
  playback.activate(voice())
  await vi.advanceTimersByTimeAsync(8999)
  expect(play).toHaveBeenCalledTimes(9)
  await vi.advanceTimersByTimeAsync(1)
  expect(play).toHaveBeenCalledTimes(10)
  expect(playback.state).toMatchObject({ status: 'playing', method: 'web-audio' })
  expect(states).toEqual(['idle', 'attaching', 'retrying', 'fallback-starting', 'playing'])
  playback.clear()
  expect(close).toHaveBeenCalledOnce()
})

it('says that the voice can’t be heard', async () => {
  isTouched = false
  play.mockRejectedValue(new Error('not now'))
  const playback = listen()
  playback.activate(voice())
  await vi.advanceTimersByTimeAsync(10_000)
  expect(playback.state.status).toBe('failed')
})

it('forgets the voice that was to be tried again', async () => {
  play.mockRejectedValueOnce(new Error('not now'))
  const playback = listen()
  playback.activate(voice())
  await vi.advanceTimersByTimeAsync(0)
  playback.activate(voice())
  await vi.advanceTimersByTimeAsync(10_000)
  expect(play).toHaveBeenCalledTimes(2)
})

it('goes on after the phone has paused the voice for a telephone call', async () => {
  const isPaused = vi.spyOn(element, 'paused', 'get').mockReturnValue(false)
  const playback = listen()
  playback.activate(voice())
  await vi.advanceTimersByTimeAsync(0)

  isPaused.mockReturnValue(true)
  play.mockRejectedValueOnce(new Error('during the telephone call')).mockImplementation(async () => {
    isPaused.mockReturnValue(false)
  })
  element.dispatchEvent(new Event('pause'))
  await vi.advanceTimersByTimeAsync(10_000)
  expect(play).toHaveBeenCalledTimes(3)
  playback.clear()
})
