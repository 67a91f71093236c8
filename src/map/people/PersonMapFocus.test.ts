import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import PersonMapFocus from './PersonMapFocus.vue'
import type { PersonSearchState } from './personOnMap'

let card: ReturnType<typeof open>
const said = () => (card.find('[role=status]').exists() ? card.get('[role=status]').text() : undefined)
const person = (number: number) => `00000000-0000-4000-8000-00000000000${number}`

const answers: ((found: PersonSearchState) => void)[] = []
const widget = {
  focusVisiblePerson: () => new Promise<PersonSearchState>(resolve => answers.push(resolve)),
}
const open = (targetId: unknown) =>
  mount(PersonMapFocus, {
    props: { targetId, ownerId: person(9), widget },
    global: { stubs: { RouterLink: true } },
  })
const pass = (minutes: number) => vi.advanceTimersByTimeAsync(minutes * 60_000)

beforeEach(() => {
  vi.useFakeTimers()
  answers.length = 0
})
afterEach(() => {
  card.unmount()
  vi.useRealTimers()
})

it('says how old a point is, as long as it counts', async () => {
  card = open(person(1))
  expect(said()).toBe('Ищем доступную точку…')
  answers[0]!({ state: 'live', updatedAt: Date.now() - 2 * 60_000 })
  await pass(0.5)
  expect(said()).toBe('Свежая точка на карте')
  await pass(1)
  expect(said()).toBe('Последнее известное место')
  await pass(12)
  expect(said()).toBe('Точка сейчас недоступна')
  expect(card.text()).toContain('Повторить поиск')
})

it('looks for whom the address names now, and for nobody who can’t be anybody', async () => {
  card = open(person(1))
  await card.setProps({ targetId: person(2) })
  answers[0]!({ state: 'unavailable' })
  await pass(0)
  expect(said()).toBe('Ищем доступную точку…')
  answers[1]!({ state: 'error' })
  await pass(0)
  expect(said()).toBe('Не удалось проверить геопозицию')
  await card.setProps({ targetId: [person(1), person(2)] })
  expect(said()).toBeUndefined()
})
