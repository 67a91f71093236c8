import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import ThemeSwitch from '@/shell/theme/ThemeSwitch.vue'
import WeekdaySceneBackdrop from './WeekdaySceneBackdrop.vue'
import { weekdaySceneKey } from './weekdayScenes'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const open = (time: string) => {
  vi.setSystemTime(new Date(time))
  return mount(WeekdaySceneBackdrop)
}
const shown = (scene: ReturnType<typeof open>) => scene.find('img').attributes('src')

it.each([
  ['2026-12-20T12:00', false, 'sunday-day'],
  ['2026-12-21T00:00', false, 'monday-day'],
  ['2026-12-25T03:00', true, 'friday-night'],
  ['no date', false, 'monday-day'],
])('has a scene for %s', (date, isDark, key) => expect(weekdaySceneKey(new Date(date), isDark)).toBe(key))

it('changes at midnight, and at once for whoever wakes the device later', async () => {
  const scene = open('2026-12-24T23:59:59.950')
  await vi.advanceTimersByTimeAsync(149)
  expect(shown(scene)).toContain('thursday-day-1600')
  await vi.advanceTimersByTimeAsync(1)
  expect(shown(scene)).toContain('friday-day-1600')

  vi.setSystemTime(new Date('2026-12-27T08:00'))
  window.dispatchEvent(new Event('focus'))
  await nextTick()
  expect(shown(scene)).toContain('sunday-day-1600')

  scene.unmount()
  expect(vi.getTimerCount()).toBe(0)
})

it('goes with the theme, and tries again with the next picture when one is missing', async () => {
  const scene = open('2026-12-25T12:00')
  await scene.find('img').trigger('error')
  expect(scene.find('img').exists()).toBe(false)
  await mount(ThemeSwitch).trigger('click')
  expect(shown(scene)).toContain('friday-night-1600')
})
