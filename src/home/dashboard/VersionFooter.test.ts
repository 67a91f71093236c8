import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import VersionFooter from './VersionFooter.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('leads administrators to their sign-in after ten taps without a pause', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const footer = mount(VersionFooter)
  const tap = async (times: number) => {
    for (let left = times; left; left--) await footer.trigger('click')
  }
  await tap(9)
  expect(footer.text()).toContain('1 🔐')
  await vi.advanceTimersByTimeAsync(3000)
  expect(footer.text()).not.toContain('🔐')

  await tap(9)
  expect(open).not.toHaveBeenCalled()
  await tap(1)
  expect(open).toHaveBeenCalledExactlyOnceWith('/admin/login', '_self')
})
