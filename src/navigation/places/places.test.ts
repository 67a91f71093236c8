import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { useAuthStore } from '@/server/auth/authStore'
import { removePlacesOf } from '@/server/ownedPlaces'
import { getHomePlace, getPlaces, removePlace, savePlace } from './favoritePlacesStore'
import { addRouteHistoryEntry, readRouteHistory, removeRouteHistoryEntry } from './routeHistoryStore'

const PLACES = 'tarvex_favorite_places'
const spot = { name: 'Дом', address: 'Озёрная улица, 12', lat: 54.71, lon: 20.5, icon: '🏠' }
const names = () => getPlaces().map(({ name }) => name)

const signIn = (id: string) => (useAuthStore().user = { id } as never)
beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  setActivePinia(createPinia())
  signIn('anna')
})

it('keeps one home before all others, and replaces it where it stands', () => {
  savePlace({ ...spot, name: 'Дача' })
  savePlace({ ...spot, type: 'home' })
  savePlace({ ...spot, type: 'work', name: 'Завод' })
  vi.advanceTimersByTime(1)
  savePlace({ ...spot, type: 'home', name: 'Новый дом' })
  expect(names()).toEqual(['Завод', 'Новый дом', 'Дача'])
  removePlace(getHomePlace()!.id)
  expect(names()).toEqual(['Завод', 'Дача'])
})

it.each(['{', '{}', '[{"id":1}]', 'null'])('reads %s as no places', stored => {
  localStorage.setItem(PLACES, stored)
  expect(getPlaces()).toEqual([])
  expect(savePlace(spot)).toBe(true)
  expect(names()).toEqual(['Дом'])
})

it('says when the device can’t keep a place', () => {
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  expect(savePlace(spot)).toBe(false)
})

it('shows nobody the places of another account, and gives them back', () => {
  savePlace(spot)
  signIn('igor')
  expect(names()).toEqual([])
  savePlace({ ...spot, name: 'Гараж' })
  signIn('anna')
  expect(names()).toEqual(['Дом'])
  signIn('igor')
  expect(names()).toEqual(['Гараж'])
})

it.each(['anna', 'igor'])(
  'keeps nothing of a deleted account where %s was last, and all of the other',
  last => {
    for (const name of ['anna', 'igor', last]) {
      signIn(name)
      savePlace({ ...spot, type: 'home', name })
    }
    expect(removePlacesOf('anna')).toBe(true)
    expect(JSON.stringify(localStorage)).not.toContain('anna')
    signIn('igor')
    expect(names()).toEqual(['igor'])
  },
)

it('leaves places without an owner to whoever comes first', () => {
  savePlace(spot)
  localStorage.removeItem(`${PLACES}_owner`)
  signIn('igor')
  expect(names()).toEqual(['Дом'])
})

it('remembers the last fifty destinations, each once', () => {
  const from = { lat: 54.7, lon: 20.5, name: 'Моё местоположение' }
  const drive = (lat: number, name = `${lat}`) => {
    vi.advanceTimersByTime(1)
    addRouteHistoryEntry(from, { lat, lon: 20, name })
  }
  for (let lat = 1; lat <= 51; lat++) drive(lat)
  drive(0)
  drive(50.00004, 'снова')
  const kept = readRouteHistory()
  expect(kept).toHaveLength(50)
  expect([kept[0]!.to.name, kept[1]!.to.name, kept.at(-1)!.to.name]).toEqual(['снова', '51', '2'])
  removeRouteHistoryEntry(kept[0]!.id)
  expect(readRouteHistory()[0]!.to.name).toBe('51')
})
