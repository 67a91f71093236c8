import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import LoadState from './LoadState.vue'

const friends = ['Игорь']

it.each([
  ['the loading again of what is there', ['ready', 'loading'], friends, 'Друзья'],
  ['a failure, while it is tried again', ['error', 'loading'], [], 'Не удалось'],
  ['a failure over old content, while it is tried again', ['error', 'loading'], friends, 'Не удалось Друзья'],
  ['success after a failure', ['error', 'loading', 'ready'], friends, 'Друзья'],
  ['nothing found', ['loading', 'ready'], [], 'Пусто'],
] as const)('shows %s', async (_, states, content, shown) => {
  const texts = { emptyTitle: 'Пусто', errorTitle: 'Не удалось' }
  const list = mount(LoadState, {
    props: { state: states[0], content, ...texts },
    slots: { default: '<p>Друзья</p>' },
  })
  for (const state of states) await list.setProps({ state })
  const words = ['Пусто', 'Не удалось', 'Друзья']
  const visible = list.element.querySelectorAll(':scope > :not(.for-readers)')
  const text = [...visible].map(part => part.textContent).join()
  expect(words.filter(word => text.includes(word)).join(' ')).toBe(shown)
})

it('takes no press for a moment when its notice has moved the content under the finger', async () => {
  vi.useFakeTimers()
  const list = mount(LoadState, { props: { state: 'ready', content: friends } })
  const isHeld = () => list.classes('has-moved')
  const held = [isHeld()]
  for (const state of ['error', 'loading', 'ready'] as const) {
    await list.setProps({ state })
    held.push(isHeld())
    await vi.advanceTimersByTimeAsync(500)
    held.push(isHeld())
  }
  expect(held).toEqual([false, true, false, false, false, true, false])
  vi.useRealTimers()
})
