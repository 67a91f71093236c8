import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { settings } from '@/settings'
import { geocodeAddress, reverseGeocode, searchAddress } from './geocodingService'

const item = (title: string) => ({ title, position: { lat: 54.7, lng: 20.5 } })
const answer = (...titles: string[]) => Response.json({ items: titles.map(item) })

let fetched: ReturnType<typeof vi.fn<typeof fetch>>
const asked = () => fetched.mock.calls.map(([url]) => String(url))

beforeEach(() => {
  vi.useFakeTimers()
  settings.hereApiKey = 'key'
  fetched = vi.fn<typeof fetch>(async () => answer('Дом'))
  vi.stubGlobal('fetch', fetched)
})
afterEach(async () => {
  await vi.runAllTimersAsync() // the next one may ask at once
  vi.setSystemTime(Date.now() + 5 * 60_000) // and knows no answers yet
})

describe('what is asked', () => {
  const box: [number, number, number, number] = [20, 54, 22, 56]

  it.each([
    [{}, 'limit=5&in=bbox:-180,-90,180,90&in=countryCode:RUS'],
    [{ limit: 0, countryCode: '' }, 'limit=1&in=bbox:-180,-90,180,90'],
    [{ limit: 500, countryCode: 'ru,POL', viewbox: box }, 'limit=100&at=55,21&in=countryCode:RUS,POL'],
    [{ viewbox: box, near: { lat: 54.7, lon: 20.5 } }, 'limit=5&at=54.7,20.5&in=countryCode:RUS'],
    [{ viewbox: box, bounded: true }, 'limit=5&in=bbox:20,54,22,56&in=countryCode:RUS'],
  ])('with %o', async (options, query) => {
    await searchAddress(' ул ', options)
    const [url] = asked()
    expect(decodeURIComponent(url!)).toBe(
      `${settings.hosts.hereAutosuggest}/v1/autosuggest?q=ул&lang=ru&show=details&${query}&apiKey=key`,
    )
  })

  it.each([
    { bounded: true },
    { bounded: true, viewbox: [22, 54, 20, 56] as typeof box },
    { countryCode: 'de' },
  ])('refuses %o', async options => {
    await expect(searchAddress('улица', options)).rejects.toThrow('Geocoding unavailable')
    expect(fetched).not.toHaveBeenCalled()
  })

  it('is nothing for one letter, no address or no place on earth', async () => {
    expect(await searchAddress('у')).toEqual([])
    expect(await geocodeAddress(' ')).toBe(null)
    expect(await reverseGeocode(91, 20)).toBe(null)
    expect(fetched).not.toHaveBeenCalled()
  })
})

describe('how it is asked', () => {
  it('one question a second, and the same one once in five minutes', async () => {
    const places = ['раз', 'два', 'раз', 'три'].map(text => geocodeAddress(text))
    await vi.advanceTimersByTimeAsync(900)
    expect(asked()).toHaveLength(1)
    await vi.advanceTimersByTimeAsync(1200)
    expect(asked()).toHaveLength(3)
    await Promise.all(places)

    await geocodeAddress('раз')
    expect(asked()).toHaveLength(3)
    await vi.advanceTimersByTimeAsync(5 * 60_000)
    await geocodeAddress('раз')
    expect(asked()).toHaveLength(4)
  })

  it('through our own service when the outside one is out of reach, without its key', async () => {
    fetched.mockImplementationOnce(() => new Promise(() => {})).mockResolvedValueOnce(answer('Мост'))
    const place = geocodeAddress('мост')
    await vi.advanceTimersByTimeAsync(4000)
    expect((await place)?.name).toBe('Мост')
    const [url, init] = fetched.mock.lastCall!
    expect(url).toMatch(/\/api\/v1\/routing\/geocoding\/geocode$/)
    expect(JSON.parse(String(init!.body))).toEqual({
      params: String(new URLSearchParams('q=мост&lang=ru&limit=1')),
    })
  })

  it.each([
    ['a refusal', () => new Response('', { status: 429 })],
    ['an answer without places', () => Response.json({ results: [] })],
  ])('and %s is a failure that is not kept', async (_, reply) => {
    fetched.mockResolvedValueOnce(reply())
    await expect(geocodeAddress('дом')).rejects.toThrow('Geocoding unavailable')
    expect(asked()).toHaveLength(1)
    await vi.advanceTimersByTimeAsync(1000)
    expect((await geocodeAddress('дом'))?.name).toBe('Дом')
  })

  it('for an address of a place nobody hears of a failure', async () => {
    fetched.mockRejectedValue(new TypeError('Failed to fetch'))
    expect(await reverseGeocode(54.7, 20.5)).toBe(null)
  })
})
