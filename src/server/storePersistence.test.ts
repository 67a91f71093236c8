/*
 * Checks what the persistence plugin writes to the browser's storage, what a newly opened page
 * gets back from it, and which keys a clearing removes. A reload is played by building a second
 * Pinia over the same storage, which is emptied before each test.
 */
import { createPinia, defineStore, setActivePinia, type PiniaPlugin } from 'pinia'
import { createApp, ref } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import {
  CASE_DRAFTS_PREFIX,
  clearStorePersistence,
  createStorePersistence,
  STORE_PERSISTENCE_PREFIX,
} from './storePersistence'

const key = `${STORE_PERSISTENCE_PREFIX}trip`
const useTrip = defineStore('trip', () => ({ place: ref(''), step: ref(0) }))

/** A page that has just been opened. */
function open(plugin: PiniaPlugin) {
  // Pinia holds plugins back until it is installed in an app; without the next line the plugin
  // would never run.
  const stores = createPinia().use(plugin)
  createApp({}).use(stores)
  setActivePinia(stores)
}

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
})

it('brings back what a store is to keep, and nothing else', async () => {
  const plugin = createStorePersistence({ trip: { enabled: true, pick: ['place'] } })
  open(plugin)
  useTrip().$patch({ place: 'Минск', step: 2 })
  // The plugin writes only after the change, in a later microtask, so the text has to be waited
  // for.
  await vi.waitFor(() => expect(localStorage.getItem(key)).toBe('{"place":"Минск"}'))
  open(plugin)
  expect(useTrip().$state).toEqual({ place: 'Минск', step: 0 })
})

it('starts anew after a text that can’t be read', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  localStorage.setItem(key, '{"place":')
  open(createStorePersistence({ trip: { enabled: true } }))
  expect(useTrip().place).toBe('')
})

it('leaves stores that aren’t named alone, but clears what an old navigator has left', () => {
  const old = `${STORE_PERSISTENCE_PREFIX}navigator`
  sessionStorage.setItem(old, '{}')
  sessionStorage.setItem(key, '{}')
  open(createStorePersistence({}))
  useTrip()
  // The navigator's key goes although no options name that store, because the plugin removes it
  // before looking at them.
  defineStore('navigator', () => ({}))()
  expect(Object.keys(sessionStorage)).toEqual([key])
})

it('clears what all stores have kept', () => {
  for (const storage of [localStorage, sessionStorage]) {
    storage.setItem(key, '{}')
    storage.setItem('token', 'anna')
  }
  clearStorePersistence()
  expect([Object.keys(localStorage), Object.keys(sessionStorage)]).toEqual([['token'], ['token']])
})

it('leaves alone what one account has written', () => {
  // Without an account the id in the key becomes the text "null", which clearing for "anna"
  // doesn't spare.
  const [annas, igors, nobodys] = ['anna', 'igor', null].map(writer => `${CASE_DRAFTS_PREFIX}${writer}:page`)
  const keep = () => [annas!, igors!, nobodys!, key].forEach(name => localStorage.setItem(name, '{}'))
  keep()
  clearStorePersistence('anna')
  expect(Object.keys(localStorage)).toEqual([annas])
  clearStorePersistence()
  expect(Object.keys(localStorage)).toEqual([])
})
