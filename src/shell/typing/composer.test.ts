import { expect, it, vi } from 'vitest'
import {
  autosizeTextarea,
  COMPOSER_AUTOSIZE_BOUNDS,
  readAndroidInputValue,
  setAndroidInputValue,
  shouldSubmitOnEnter,
} from './composer'

it.each([
  ['Enter', {}, true],
  ['another key', { key: 'a' }, false],
  ['Shift+Enter', { shiftKey: true }, false],
  ['Enter that ends a word', { isComposing: true }, false],
  ['Enter that the keyboard keeps to itself', { keyCode: 229 }, false],
])('%s submits or not', (_, init, submits) => {
  const event = new KeyboardEvent('keydown', { key: 'Enter', cancelable: true, ...init })
  expect(shouldSubmitOnEnter(event)).toBe(submits)
  expect(event.defaultPrevented).toBe(submits)
})

it.each([
  ['Linux; Android 16; Pixel 9', 5, true],
  ['X11; Linux x86_64', 10, true],
  ['X11; Linux x86_64', 0, false],
  ['iPhone; CPU iPhone OS 19_0 like Mac OS X', 5, false],
])(
  'Enter that ends a word on “%s” with %i touch points submits or not',
  (system, maxTouchPoints, submits) => {
    vi.stubGlobal('navigator', { userAgent: `Mozilla/5.0 (${system})`, maxTouchPoints })
    const press = (init: object) =>
      shouldSubmitOnEnter(new KeyboardEvent('keydown', { key: 'Enter', isComposing: true, ...init }))
    expect(press({})).toBe(submits)
    expect(press({ shiftKey: true })).toBe(false)
    expect(press({ keyCode: 229 })).toBe(false)
    vi.unstubAllGlobals()
  },
)

it('reads the field that is typed into, and otherwise the text that is bound to it', async () => {
  const field = document.body.appendChild(document.createElement('textarea'))
  field.focus()
  field.value = ' слово целиком '
  expect(await readAndroidInputValue(field, 'слово')).toBe('слово целиком')

  setAndroidInputValue(field)
  field.blur()
  expect(await readAndroidInputValue(field, 'быстрый ответ ')).toBe('быстрый ответ')
  expect(await readAndroidInputValue(field)).toBe('')
  expect(await readAndroidInputValue(null, ' текст ')).toBe('текст')
})

it.each([
  ['little text', 20, '', { height: 44, overflowing: false }],
  ['some text', 100, '', { height: 100, overflowing: false }],
  ['much text', 300, '', { height: 144, overflowing: true }],
  ['much text within a limit of its own', 300, '90.5px', { height: 90.5, overflowing: true }],
])('gives a text area with %s its height', (_, scrollHeight, maxHeight, fitted) => {
  const area = document.createElement('div').appendChild(document.createElement('textarea'))
  vi.spyOn(area, 'scrollHeight', 'get').mockReturnValue(scrollHeight)
  area.style.maxHeight = maxHeight
  expect(autosizeTextarea(area, COMPOSER_AUTOSIZE_BOUNDS)).toEqual(fitted)
  expect(area.style).toMatchObject({
    height: `${fitted.height}px`,
    overflowY: fitted.overflowing ? 'auto' : 'hidden',
  })
})
