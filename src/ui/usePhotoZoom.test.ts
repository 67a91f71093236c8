import { beforeEach, expect, it, vi } from 'vitest'
import { shallowRef } from 'vue'
import { usePhotoZoom } from './usePhotoZoom'

const sized = (sizes: Record<string, number>) => {
  const element = document.createElement('div')
  for (const [name, value] of Object.entries(sizes)) Object.defineProperty(element, name, { value })
  return element
}

let zoom: ReturnType<typeof usePhotoZoom>
let frame: HTMLElement
const pressBeside = vi.fn()
beforeEach(() => {
  frame = sized({ clientWidth: 1000, clientHeight: 800 })
  frame.setPointerCapture = vi.fn()
  zoom = usePhotoZoom(
    shallowRef(frame),
    shallowRef(sized({ offsetWidth: 800, offsetHeight: 800 })),
    pressBeside,
  )
})

const pointer = (name: 'down' | 'move' | 'up', pointerId: number, clientX = 0, target: Element = frame) =>
  zoom.listeners[`pointer${name}`]({
    pointerId,
    clientX,
    clientY: 0,
    button: 0,
    target,
    preventDefault() {},
  } as unknown as PointerEvent)
const at = () => Number(/translate\((.+?)px/.exec(zoom.style.value.transform)![1])

function zoomTo(scale: number) {
  while (zoom.scale.value < scale) zoom.grow()
}

it('keeps the edges of the photo from leaving the frame', () => {
  zoomTo(2)
  zoom.moveBy(900, 0)
  expect(at()).toBe(300)
  zoom.shrink()
  expect(at()).toBe(100)
  zoom.shrink()
  expect(at()).toBe(0)
})

it('moves only what is larger than its frame', () => {
  pointer('down', 1, 100)
  pointer('move', 1, 300)
  expect(at()).toBe(0)
  pointer('up', 1)

  zoomTo(2)
  pointer('down', 1, 100)
  pointer('move', 1, 300)
  expect(at()).toBe(200)
})

it('grows with the distance between two fingers, up to its limit, and goes on with one without a jump', () => {
  zoomTo(3)
  pointer('down', 1, 400)
  pointer('down', 2, 600)
  pointer('move', 2, 800)
  expect([zoom.scale.value, at(), zoom.canGrow.value]).toEqual([5, 100, false])
  pointer('up', 1)
  expect(at()).toBe(100)
  pointer('move', 2, 810)
  expect(at()).toBe(110)
})

it('grows at a double press and goes back at the next', () => {
  const press = () => zoom.listeners.dblclick({ target: frame } as unknown as MouseEvent)
  press()
  expect(zoom.scale.value).toBe(2.5)
  zoom.moveBy(100, 0)
  press()
  expect([zoom.scale.value, at()]).toEqual([1, 0])
})

it.each<[string, number, number, Partial<WheelEvent>]>([
  ['a notch of a wheel', 1, 1.5, { deltaY: -120 }],
  ['a notch counted in lines', 1, 1.5, { deltaY: -3, deltaMode: 1 }],
  ['a short stroke on a touchpad', 19, 1, { deltaY: -5 }],
  ['a stroke on a touchpad', 20, 1.5, { deltaY: -5 }],
  ['fingers that part on a touchpad', 10, Math.E, { deltaY: -10, ctrlKey: true }],
  ['a wheel turned the other way', 1, 1, { deltaY: 120 }],
])('%s', (_, times, scale, told) => {
  for (let i = 0; i < times; i++)
    zoom.listeners.wheel({ deltaMode: 0, preventDefault() {}, ...told } as WheelEvent)
  expect(zoom.scale.value).toBeCloseTo(scale)
})

it('leaves a press on a button to the button', () => {
  pointer('down', 1, 0, document.createElement('button'))
  expect(frame.setPointerCapture).not.toHaveBeenCalled()
})

const photo = document.createElement('img')
it.each([
  ['a press beside the photo', 1, () => [pointer('down', 1, 10), pointer('move', 1, 16), pointer('up', 1)]],
  ['a drag from there', 0, () => [pointer('down', 1, 10), pointer('move', 1, 17), pointer('up', 1)]],
  ['a press on the photo', 0, () => [pointer('down', 1, 10, photo), pointer('up', 1)]],
  ['two fingers', 0, () => [pointer('down', 1), pointer('down', 2), pointer('up', 1), pointer('up', 2)]],
])('answers or leaves alone: %s', (_, answers, press) => {
  pressBeside.mockClear()
  press()
  zoom.listeners.click()
  zoom.listeners.click()
  expect(pressBeside).toHaveBeenCalledTimes(answers)
})
