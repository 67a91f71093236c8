import { mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import AppMenu from './AppMenu.vue'
import { requestOverlayBack } from './overlayBack'

const chosen = vi.fn()
let page: VueWrapper
const focused = () => document.activeElement?.textContent
const press = (key: string, init: KeyboardEventInit = {}) => {
  const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true, ...init })
  document.activeElement!.dispatchEvent(event)
  return event
}

beforeEach(async () => {
  chosen.mockReset()
  vi.spyOn(HTMLElement.prototype, 'getClientRects').mockReturnValue([new DOMRect()] as never)
  page = mount(
    {
      components: { AppMenu },
      setup() {
        const open = ref(false)
        const opener = ref<HTMLElement | null>(null)
        return { open, opener, chosen }
      },
      template: `
        <button ref="opener" @click="open = true">Открыть</button>
        <AppMenu v-model:open="open" label="Меню" :opener>
          <li role="group">
            <button role="menuitem" @click="chosen('a')">А</button>
            <button role="menuitem">Рядом</button>
          </li>
          <li role="none"><button role="menuitem" aria-disabled="true">Б</button></li>
          <li role="none"><button role="menuitemcheckbox" @click="chosen('c')">В</button></li>
        </AppMenu>`,
    },
    { attachTo: document.body },
  )
  page.get('button').element.focus()
  page.get('button').element.click()
  await vi.waitFor(() => expect(focused()).toBe('А'))
})
afterEach(() => {
  page.unmount()
  vi.restoreAllMocks()
})

it('goes round its usable items with the arrow keys, up and down past those that stand side by side', () => {
  const way = ['ArrowDown', 'ArrowDown', 'ArrowUp', 'Home', 'End', 'ArrowLeft'].map(
    key => (press(key), focused()),
  )
  expect(way).toEqual(['В', 'А', 'В', 'А', 'В', 'Рядом'])
})

it.each([
  ['Escape', () => press('Escape')],
  ['Tab', () => press('Tab')],
  ['the way back', () => expect(requestOverlayBack()).toBe(true)],
  ['a press beside it', () => document.querySelector<HTMLElement>('.has-menu > .scrim')!.click()],
  ['a choice', () => (document.activeElement as HTMLElement).click()],
])('closes by %s, and gives the focus back', async (_, leave) => {
  leave()
  await nextTick()
  expect(focused()).toBe('Открыть')
  expect(requestOverlayBack()).toBe(false)
})

it('is not answered by the press that has opened it', () => {
  const item = document.activeElement!
  const lift = () =>
    item.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1 }))
  lift()
  expect(press('Enter', { repeat: true }).defaultPrevented).toBe(true)
  expect(chosen).not.toHaveBeenCalled()

  item.dispatchEvent(new MouseEvent('pointerdown', { bubbles: true }))
  lift()
  expect(chosen).toHaveBeenCalledWith('a')
})

it('finds its place anew when the phone is turned', async () => {
  const top = () => document.querySelector<HTMLElement>('.menu')!.style.getPropertyValue('--top')
  expect(top()).toBe('12px')
  const room = new DOMRect(0, 0, 844, 390)
  vi.spyOn(HTMLElement.prototype, 'getBoundingClientRect').mockReturnValue(room)
  window.dispatchEvent(new Event('resize'))
  await vi.waitFor(() => expect(top()).toBe('378px'))
})
