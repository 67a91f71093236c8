import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import PublicStoriesCarousel from './PublicStoriesCarousel.vue'

let comeIntoView: () => void

beforeEach(() => {
  Element.prototype.setPointerCapture = () => {}
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(100, 0, 400, 500))
  vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false }))
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(tell: (entries: { isIntersecting: boolean }[]) => void) {
        comeIntoView = () => tell([{ isIntersecting: true }])
      }
      observe() {}
      disconnect() {}
    },
  )
})

async function open() {
  const stories = mount(PublicStoriesCarousel, { attachTo: document.body })
  comeIntoView()
  await nextTick()
  const frame = stories.get('.story-frame')
  const point = (name: string, options: PointerEventInit = {}) => {
    frame.element.dispatchEvent(new PointerEvent(name, options))
    return nextTick()
  }
  const press = async (from: number, to = from, button = 0) => {
    await point('pointerdown', { button, clientX: from })
    await point('pointerup', { clientX: to })
  }
  return {
    stories,
    point,
    press,
    shown: () =>
      stories.findAll('.story').findIndex(story => story.attributes('aria-hidden') === 'false') + 1,
    isPlaying: () => frame.classes('is-playing'),
    control: (name: string) => stories.get(`[aria-label="${name}"]`),
  }
}

it('goes round by itself and by its buttons', async () => {
  const { stories, shown, control } = await open()
  await control('Предыдущий слайд').trigger('click')
  expect(shown()).toBe(6)
  await stories.get('.story-way .is-current').trigger('animationend')
  expect(shown()).toBe(1)
  await stories.findAll('ol button')[3]!.trigger('click')
  expect(shown()).toBe(4)
  expect(stories.get('[aria-current=step]').text()).toContain('Городские чаты')
})

it.each([
  ['a swipe to the left', 300, 259, 3],
  ['a swipe to the right', 300, 341, 1],
  ['a shorter one, which is a tap', 300, 340, 3],
  ['a tap at the left edge', 219, 219, 1],
  ['a tap beside it', 220, 220, 3],
])('turns with %s', async (_, from, to, slide) => {
  const { press, shown, control } = await open()
  await control('Следующий слайд').trigger('click')
  await press(from, to)
  expect(shown()).toBe(slide)
})

it('stands still under a mouse or a finger, and goes on after every touch', async () => {
  const { point, press, shown, isPlaying, control } = await open()
  expect(isPlaying()).toBe(true)

  await point('pointerenter', { pointerType: 'mouse' })
  expect(isPlaying()).toBe(false)
  await press(300, 300, 2)
  expect(shown()).toBe(1)
  await press(300)
  expect([shown(), isPlaying()]).toEqual([2, true])

  await point('pointerdown', { button: 0 })
  expect(isPlaying()).toBe(false)
  await point('pointercancel')
  await point('pointerenter', { pointerType: 'touch' })
  expect(isPlaying()).toBe(true)

  await control('Остановить показ').trigger('click')
  await point('pointerenter', { pointerType: 'mouse' })
  expect(isPlaying()).toBe(false)
  await control('Продолжить показ').trigger('click')
  expect(isPlaying()).toBe(true)
})
