import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import LocationStatus from './LocationStatus.vue'

const place = document.body.appendChild(document.createElement('div'))
place.id = 'map-notices'
const alert = () => place.querySelector('[role=alert]')

let status: ReturnType<typeof mountStatus>
const mountStatus = () =>
  mount(LocationStatus, { props: { trouble: null, isOnMap: false }, attachTo: document.body })
const have = (trouble: 'unavailable' | 'staleSignal' | null) => status.setProps({ trouble })
const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)

beforeEach(() => {
  vi.useFakeTimers()
  status = mountStatus()
})
afterEach(() => {
  status.unmount()
  vi.useRealTimers()
})

it('says what lasts, once and for a while', async () => {
  await have('unavailable')
  await wait(24)
  expect(alert()).toBeNull()
  await wait(1)
  expect(alert()?.textContent).toContain('Проверьте, включена ли геолокация')
  await wait(8)
  expect(alert()).toBeNull()
  await wait(600)
  expect(alert()).toBeNull()
})

it('leaves people alone with what they have put away, but not with something else', async () => {
  await have('unavailable')
  await wait(25)
  alert()!.querySelector<HTMLElement>('[aria-label$="Скрыть предупреждение"]')!.click()
  await have(null)
  await have('unavailable')
  await wait(30)
  expect(alert()).toBeNull()
  vi.setSystemTime(Date.now() - 3 * 3_600_000)
  await have(null)
  await wait(600)
  await have('unavailable')
  await wait(25)
  expect(alert()).not.toBeNull()
  await have('staleSignal')
  await wait(25)
  expect(alert()).not.toBeNull()
})

it('answers at once whoever asks, until it is solved', async () => {
  await have('unavailable')
  await status.get('button').trigger('click')
  await wait(20)
  expect(alert()).not.toBeNull()
  await have(null)
  expect(alert()).toBeNull()
})
