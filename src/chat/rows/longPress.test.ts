import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { useLongPress } from './longPress'

const open = vi.fn()
let press: ReturnType<typeof useLongPress>
const touch = (...points: [x: number, y: number][]) =>
  ({ touches: points.map(([clientX, clientY]) => ({ clientX, clientY })) }) as unknown as TouchEvent
const askForMenu = () => press.askForMenu(new MouseEvent('contextmenu', { clientX: 7, clientY: 8 }))

beforeEach(() => {
  vi.useFakeTimers()
  press = effectScope().run(() => useLongPress(open))!
})
afterEach(() => {
  vi.useRealTimers()
  open.mockReset()
})

it('opens for a finger that rests, once, whatever the phone adds', () => {
  press.begin(touch([10, 20]))
  press.move(touch([10, 20]))
  press.move(touch([16, 28]))
  vi.advanceTimersByTime(500)
  expect(open).toHaveBeenCalledExactlyOnceWith({ x: 10, y: 20 })
  askForMenu()
  press.end()
  vi.advanceTimersByTime(700)
  askForMenu()
  expect(open).toHaveBeenCalledOnce()
  vi.advanceTimersByTime(200)
  askForMenu()
  expect(open).toHaveBeenLastCalledWith({ x: 7, y: 8 })
})

it.each([
  ['a tap', () => press.end()],
  ['a finger that moves', () => press.move(touch([10, 31]))],
  ['a second finger', () => press.move(touch([10, 20], [50, 50]))],
])('leaves alone %s', (_, happen) => {
  press.begin(touch([10, 20]))
  vi.advanceTimersByTime(400)
  happen()
  vi.advanceTimersByTime(400)
  expect(open).not.toHaveBeenCalled()
})

it('opens once when the phone is quicker', () => {
  press.begin(touch([10, 20]))
  askForMenu()
  vi.advanceTimersByTime(900)
  expect(open).toHaveBeenCalledOnce()
})
