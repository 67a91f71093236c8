import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { interfaceLocale, type Locale } from '@/lib/texts'
import { nativeTTS } from '@/phone/nativeTTS'
import { maneuverAnnouncementText } from './announcements'
import { formatClockTime, formatDistance, formatDuration, getETA } from './formats'
import { instructionOf, readManeuver } from './maneuvers'
import { endSpeech, getVoiceEnabled, setVoiceEnabled, speak } from './speaker'
import { updateUserSpeed } from './userSpeed'

afterEach(() => void (interfaceLocale.value = 'ru'))

describe('figures', () => {
  it.each([
    [44, '40 м'],
    [97, '100 м'],
    [640, '650 м'],
    [980, '1000 м'],
    [1240, '1.2 км'],
  ])('%i m is said as "%s"', (meters, text) => expect(formatDistance(meters)).toBe(text))

  it.each([
    [59, 'меньше минуты', 'less than a minute'],
    [90, '2 мин', '2 min'],
    [3660, '1 ч 1 мин', '1 h 1 min'],
    [7170, '2 ч 0 мин', '2 h 0 min'],
  ])('%i s is "%s"', (seconds, russian, english) => {
    expect(formatDuration(seconds)).toBe(russian)
    interfaceLocale.value = 'en'
    expect(formatDuration(seconds)).toBe(english)
  })

  it('the clock follows the language', () => {
    vi.useFakeTimers({ now: new Date('2026-03-01T17:05:00') })
    expect(getETA(3600)).toBe('18:05')
    interfaceLocale.value = 'en'
    expect(formatClockTime(Date.now())).toBe('05:05 PM')
    vi.useRealTimers()
  })
})

type Planned = { type: string; modifier?: string } & Omit<Parameters<typeof instructionOf>[0], 'maneuver'>

it.each<[Planned, instruction: string, icon: string]>([
  [{ type: 'turn', modifier: 'slight left', name: 'Мира' }, 'Плавно поверните налево, Мира', '↖️'],
  [{ type: 'on ramp', modifier: 'slight right' }, 'Съезд направо', '↘️'],
  [{ type: 'continue', modifier: 'left' }, 'Поверните налево', '⬅️'],
  [{ type: 'continue', modifier: 'uturn' }, 'Развернитесь', '🔄'],
  [{ type: 'roundabout turn', modifier: 'sharp right' }, 'Резко поверните направо', '⤵️'],
  [{ type: 'roundabout', modifier: 'right', exit: 2, name: 'Мира' }, 'На кольце 2-й съезд', '→'],
  [{ type: 'rotary', modifier: 'right', exit: 3, name: 'Мира' }, 'На кольце 3-й съезд', '→'],
  [{ type: 'exit rotary', modifier: 'right', exit: 3, name: 'Мира' }, 'Съезд с кольца, Мира', '→'],
  [{ type: 'new name', modifier: 'straight', name: 'Мира' }, 'Продолжайте движение, Мира', '→'],
  [
    { type: 'turn', modifier: 'left', mode: 'ferry', name: 'Балтийск' },
    'Переправа на пароме: Балтийск',
    '⬅️',
  ],
  [{ type: 'arrive', modifier: 'left', mode: 'ferry', name: 'Мира' }, 'Пункт назначения слева', '🏁'],
  [{ type: 'notification', name: 'Мира' }, '', 'ℹ️'],
])('tells of %o: "%s"', ({ type, modifier, ...planned }, instruction, icon) => {
  const step = readManeuver(type, modifier)
  expect([instructionOf({ ...planned, ...step }), step.icon]).toEqual([instruction, icon])
})

it.each([
  ['ru', 212, 'Через 200 метров Поверните налево'],
  ['ru', 984, 'Через 1 километр Поверните налево'],
  ['ru', 1730, 'Через 1,7 километра Поверните налево'],
  ['en', 1990, 'In 2 kilometers, turn left'],
  ['en', 148, 'In 150 meters, turn left'],
] satisfies [Locale, number, string][])('announces in "%s" from %i m', (locale, meters, text) => {
  interfaceLocale.value = locale
  expect(maneuverAnnouncementText(meters, { maneuver: 'turn-left' })).toBe(text)
})

it('tells nobody who is still on the way that they have arrived', () =>
  expect(maneuverAnnouncementText(300, { maneuver: 'arrive-straight' })).toBe(
    'Через 300 метров пункт назначения',
  ))

describe('the voice', () => {
  const said = () => vi.mocked(nativeTTS.speak).mock.calls.map(([text]) => text)

  beforeEach(() => {
    vi.useFakeTimers()
    endSpeech()
    vi.spyOn(nativeTTS, 'speak').mockResolvedValue({ success: true })
  })

  it.each([
    [40, 8],
    [2, 60],
  ])('at %i km/h says the same again only after %i s', async (speed, seconds) => {
    const after = async (wait: number) => {
      vi.advanceTimersByTime(wait * 1000)
      updateUserSpeed(speed)
      await speak('Налево')
    }
    await after(0)
    await after(seconds - 1)
    expect(said()).toHaveLength(1)
    await after(1)
    await speak('Налево', { forced: true })
    expect(said()).toHaveLength(3)
  })

  it('leaves out of street names what nobody says', async () => {
    await speak('<b>Улица</b> «Мира» &amp; 12-я, #3')
    await speak('***')
    expect(said()).toEqual(['Улица Мира  12-я, 3'])
  })

  it('is silent when switched off', async () => {
    await setVoiceEnabled(false)
    await speak('Налево', { forced: true })
    expect([getVoiceEnabled(), said()]).toEqual([false, []])
    await setVoiceEnabled(true)
  })
})
