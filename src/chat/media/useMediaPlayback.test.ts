import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { claimCriticalAudioSession, releaseCriticalAudioSession } from '@/server/sounds/criticalAudioSession'
import VoicePlayer from './VoicePlayer.vue'

/** The elements of the test environment play nothing. */
beforeEach(() => {
  const paused = new WeakMap<EventTarget, boolean>()
  const turn = (isPaused: boolean, name: string) =>
    async function (this: HTMLMediaElement) {
      if ((paused.get(this) ?? true) === isPaused) return
      paused.set(this, isPaused)
      this.dispatchEvent(new Event(name))
    }
  const { prototype } = HTMLMediaElement
  vi.spyOn(prototype, 'play').mockImplementation(turn(false, 'play'))
  vi.spyOn(prototype, 'pause').mockImplementation(turn(true, 'pause') as () => void)
  vi.spyOn(prototype, 'load').mockImplementation(function (this: HTMLMediaElement) {
    this.currentTime = 0
    this.dispatchEvent(new Event('emptied'))
  })
  vi.spyOn(prototype, 'paused', 'get').mockImplementation(function (this: HTMLMediaElement) {
    return paused.get(this) ?? true
  })
})
afterEach(() => vi.restoreAllMocks())

function show(messageId = 'abc') {
  const player = mount(VoicePlayer, { props: { src: '/voice', duration: 8, messageId } })
  const audio = player.get('audio').element
  return {
    player,
    audio,
    press: () => player.get('.play-button').trigger('click'),
    action: () => player.get('.play-button').attributes('aria-label'),
    place: () => player.get('[role=slider]').attributes('aria-valuetext'),
    async tell(event: string, fields: { duration?: number; currentTime?: number } = {}) {
      for (const [name, value] of Object.entries(fields))
        Object.defineProperty(audio, name, { value, configurable: true, writable: true })
      audio.dispatchEvent(new Event(event))
      await nextTick()
    },
  }
}

it('is heard alone, and never during a call', async () => {
  const [first, second] = [show(), show()]
  await first.press()
  expect(first.action()).toBe('Пауза')
  await second.press()
  expect([first, second].map(({ audio }) => audio.paused)).toEqual([true, false])

  const call = claimCriticalAudioSession('call')
  expect(second.audio.paused).toBe(true)
  await first.press()
  // A headset starts the element itself.
  await second.audio.play()
  expect([first, second].map(({ audio }) => audio.paused)).toEqual([true, true])
  releaseCriticalAudioSession(call)
})

it('believes the message while the recording says that it never ends', async () => {
  const { tell, place } = show()
  await tell('loadedmetadata', { duration: Infinity })
  await tell('timeupdate', { currentTime: 2 })
  expect(place()).toBe('0:02 из 0:08')
  await tell('durationchange', { duration: 7.4 })
  expect(place()).toBe('0:02 из 0:07')
})

it('goes on where the line broke', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { tell, press, action, audio } = show()
  await press()
  await tell('timeupdate', { currentTime: 5 })
  await tell('error')
  expect(action()).toBe('Повторить загрузку аудио')
  await press()
  expect([action(), audio.currentTime]).toEqual(['Пауза', 5])
})

it.each([
  ['ArrowRight', 8],
  ['ArrowLeft', 0],
  ['End', 8],
  ['Home', 0],
])('moves with %s', async (key, seconds) => {
  const { tell, audio, player } = show()
  await tell('timeupdate', { currentTime: 4 })
  await player.get('[role=slider]').trigger('keydown', { key })
  expect(audio.currentTime).toBe(seconds)
})

it('looks the same to everybody', () => {
  const waveform = (id: string) => show(id).player.get('svg path.is-ahead').attributes('d')
  expect(waveform('abc')).toBe(waveform('cba'))
  expect(waveform('abc')).not.toBe(waveform('abd'))
})
