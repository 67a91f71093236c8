import { beforeEach, expect, it, vi } from 'vitest'
import { createSwipeToDismiss } from './swipeToDismiss'

const element = document.createElement('div')
element.innerHTML = '<p>Отклик отправлен</p><button>Закрыть</button>'
element.setPointerCapture = () => {}
element.animate = vi.fn(() => ({ cancel() {} }) as Animation)

let prefersLessMotion: boolean
beforeEach(() => {
  prefersLessMotion = false
  vi.stubGlobal('matchMedia', () => ({ matches: prefersLessMotion }))
  vi.useFakeTimers()
})

/** Drags by x and y within `ms`, at first perhaps too far, and rests before the release. */
function swipe({
  x = 0,
  y = 0,
  ms = 200,
  tooFar = 0,
  rest = 0,
  on = 'p',
  sidewaysOnly = false,
  pointerType = 'touch',
}) {
  const onDismiss = vi.fn()
  const { start, move, end } = createSwipeToDismiss(onDismiss, { sidewaysOnly })
  const event = (timeStamp: number, clientX: number, clientY: number) => {
    const pointer = {
      pointerId: 1,
      pointerType,
      isPrimary: true,
      button: 0,
      buttons: 1,
      timeStamp,
      clientX,
      clientY,
    }
    return {
      ...pointer,
      currentTarget: element,
      target: element.querySelector(on),
    } as unknown as PointerEvent
  }
  start(event(0, 0, 0))
  move(event(ms / 2, x / 2 + tooFar, y / 2))
  move(event(ms, x, y))
  void end(event(ms + rest, x, y))
  return onDismiss
}

it.each([
  ['stays after a slow drag of 40 px', { x: -40, rest: 100 }, false],
  ['goes after 50 px to the left', { x: -50, rest: 100 }, true],
  ['goes after 50 px upwards', { y: -50, rest: 100 }, true],
  ['never goes downwards', { y: 200 }, false],
  ['never goes upwards where the list scrolls', { x: 20, y: -200, sidewaysOnly: true }, false],
  [
    'stays where the list scrolls and the drag only begins sideways',
    { x: 10, y: -200, tooFar: 100, sidewaysOnly: true },
    false,
  ],
  ['goes after a quick flick', { y: -20, ms: 40 }, true],
  ['stays when the flick came to rest', { y: -20, ms: 40, rest: 91 }, false],
  ['stays when it was pulled back', { x: 20, tooFar: 30, ms: 40 }, false],
  ['stays when a control in it was pressed', { x: -200, on: 'button' }, false],
])('%s', async (_, drag, goes) => {
  const onDismiss = swipe(drag)
  await vi.advanceTimersByTimeAsync(179)
  expect(onDismiss).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(onDismiss.mock.calls).toEqual(goes ? [[expect.objectContaining({ currentTarget: element })]] : [])
})

it.each([
  ['of a finger that has slipped counts', 'touch', true],
  ['after a drag with the mouse does nothing', 'mouse', false],
])('the click %s', (_, pointerType, counts) => {
  // What the swipes before have swallowed is over.
  window.dispatchEvent(new Event('pointerdown'))
  swipe({ x: 8, pointerType })
  expect(window.dispatchEvent(new MouseEvent('click', { detail: 1, cancelable: true }))).toBe(counts)
})

it('neither moves nor waits for people who prefer less motion', async () => {
  prefersLessMotion = true
  vi.mocked(element.animate).mockClear()
  const [far, flicked] = [swipe({ x: 48 }), swipe({ x: 20, ms: 40 })]
  await Promise.resolve()
  expect([far.mock.calls.length, flicked.mock.calls.length]).toEqual([1, 0])
  expect(element.animate).not.toHaveBeenCalled()
})
