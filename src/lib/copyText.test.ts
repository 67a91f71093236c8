import { afterEach, expect, it, vi } from 'vitest'
import { copyText } from './copyText'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

it('copies the older way when the clipboard never answers', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { clipboard: { writeText: () => new Promise(() => {}) } })
  const copied: unknown[] = []
  document.execCommand = () => {
    copied.push(document.querySelector('textarea')?.value)
    return true
  }
  const copying = copyText('Ленинский проспект, 30')
  await vi.advanceTimersByTimeAsync(700)
  expect(copied).toEqual([])
  await vi.advanceTimersByTimeAsync(100)
  expect([await copying, copied]).toEqual([true, ['Ленинский проспект, 30']])
  expect(document.querySelector('textarea')).toBeNull()
})
