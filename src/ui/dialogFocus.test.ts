import { beforeEach, expect, it, vi } from 'vitest'
import { createDialogFocus, getFocusableElements, trapTabKey } from './dialogFocus'

const get = (id: string) => document.getElementById(id)!
const focusedId = () => document.activeElement?.id ?? ''
const key = (name: string, shiftKey = false) =>
  new KeyboardEvent('keydown', { key: name, shiftKey, bubbles: true, cancelable: true })

beforeEach(() => {
  document.body.innerHTML = `
    <button id="opener"></button>
    <button id="other"></button>
    <div id="dialog" tabindex="-1">
      <button disabled></button>
      <a id="first" href="#"></a>
      <span id="heading" tabindex="-1"></span>
      <input id="middle">
      <button aria-hidden="true"></button>
      <button id="last"></button>
    </div>
    <div id="empty" tabindex="-1"></div>`
  // Nothing is laid out here, so that everything would count as invisible.
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue([{}] as unknown as DOMRectList)
  get('opener').focus()
})

it('finds what can take the focus, in order', () => {
  expect(getFocusableElements(get('dialog')).map(element => element.id)).toEqual(['first', 'middle', 'last'])
})

it.each([
  ['last', 'dialog', false, 'first'],
  ['first', 'dialog', true, 'last'],
  ['dialog', 'dialog', true, 'last'],
  ['opener', 'dialog', false, 'first'],
  ['opener', 'empty', false, 'empty'],
  ['first', 'dialog', false, null],
  ['middle', 'dialog', true, null],
  ['heading', 'dialog', false, null],
  ['heading', 'dialog', true, null],
])('Tab on %s in %s (with Shift: %s) moves the focus to %s', (from, root, shift, to) => {
  get(from).focus()
  const event = key('Tab', shift)
  expect(trapTabKey(event, get(root))).toBe(to !== null)
  expect(event.defaultPrevented).toBe(to !== null)
  expect(focusedId()).toBe(to ?? from)
})

function createDialog() {
  const state = { active: true, account: 'anna', rendered: () => {} }
  const dismiss = vi.fn()
  const focus = createDialogFocus({
    getRoot: () => document.getElementById('dialog'),
    isActive: () => state.active,
    getContext: () => state.account,
    nextTick: async () => state.rendered(),
    dismiss,
  })
  return { state, focus, dismiss }
}
type Dialog = ReturnType<typeof createDialog>

it.each<[string, (dialog: Dialog) => void, string]>([
  ['takes the focus', () => {}, 'dialog'],
  ['leaves it when closed meanwhile', ({ focus }) => focus.closed(), 'opener'],
  ['leaves it when disposed meanwhile', ({ focus }) => focus.dispose(), 'opener'],
  ['leaves it when no longer active', ({ state }) => (state.active = false), 'opener'],
  ['leaves it when the account has changed', ({ state }) => (state.account = 'igor'), 'opener'],
  ['leaves it when the dialog is gone', () => get('dialog').remove(), 'opener'],
  ['leaves it where it has gone by itself', () => get('other').focus(), 'other'],
])('an opening dialog %s', async (_, meanwhile, expected) => {
  const dialog = createDialog()
  dialog.state.rendered = () => meanwhile(dialog)
  expect(await dialog.focus.opened()).toBe(expected === 'dialog')
  expect(focusedId()).toBe(expected)
})

it.each<[string, (dialog: Dialog) => void, string]>([
  ['gives the focus back', () => get('last').focus(), 'opener'],
  ['leaves it outside', () => get('other').focus(), 'other'],
  ['keeps it when the opener is disabled', () => get('opener').setAttribute('disabled', ''), 'dialog'],
  ['keeps it when the opener is gone', () => get('opener').remove(), 'dialog'],
  ['keeps it when the account has changed', ({ state }) => (state.account = 'igor'), 'dialog'],
])('a closing dialog %s', async (_, before, expected) => {
  const dialog = createDialog()
  await dialog.focus.opened()
  before(dialog)
  expect(dialog.focus.closed()).toBe(expected === 'opener')
  expect(focusedId()).toBe(expected)
})

it.each<[string, string, (dialog: Dialog, event: Event) => void, boolean]>([
  ['dismisses', 'middle', () => {}, true],
  ['outside does nothing', 'other', () => {}, false],
  ['that was used already does nothing', 'middle', (_, event) => event.preventDefault(), false],
  ['does nothing to an inactive dialog', 'middle', ({ state }) => (state.active = false), false],
])('Escape %s', (_, target, before, used) => {
  const dialog = createDialog()
  const event = key('Escape')
  before(dialog, event)
  get(target).addEventListener('keydown', event => expect(dialog.focus.keydown(event)).toBe(used))
  get(target).dispatchEvent(event)
  expect(dialog.dismiss).toHaveBeenCalledTimes(used ? 1 : 0)
})
