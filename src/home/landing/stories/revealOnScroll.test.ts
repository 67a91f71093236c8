import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { vRevealOnScroll } from './revealOnScroll'

let wantsLessMotion = false
const observer = { observe: vi.fn(), disconnect: vi.fn() }
let comeIntoView: () => void

beforeEach(() => {
  wantsLessMotion = false
  vi.useFakeTimers()
  vi.stubGlobal('matchMedia', () => ({ matches: wantsLessMotion }))
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(tell: (entries: { isIntersecting: boolean }[]) => void) {
        comeIntoView = () => tell([{ isIntersecting: true }])
        return observer
      }
    },
  )
  return () => vi.useRealTimers()
})

function open(delay?: number, top = 0) {
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, top))
  return mount({
    directives: { revealOnScroll: vRevealOnScroll },
    data: () => ({ delay }),
    template: '<p v-reveal-on-scroll="delay" />',
  })
}

it('waits until it is in view, and ends with its element', () => {
  const part = open(5000, 9999)
  expect(part.element.style.getPropertyValue('--reveal-delay')).toBe('1200ms')
  vi.advanceTimersByTime(3000)
  expect(part.classes()).toEqual(['reveal'])
  comeIntoView()
  expect(part.classes()).toContain('is-revealed')

  observer.disconnect.mockClear()
  open().unmount()
  expect(observer.disconnect).toHaveBeenCalled()
  expect(vi.getTimerCount()).toBe(0)
})

it('never leaves unseen what is in the window', () => {
  const part = open()
  vi.advanceTimersByTime(2500)
  expect(part.classes()).toContain('is-revealed')
  wantsLessMotion = true
  expect(open().classes()).toContain('is-revealed')
})
