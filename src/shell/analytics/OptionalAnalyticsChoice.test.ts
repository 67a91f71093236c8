import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import OptionalAnalyticsChoice from './OptionalAnalyticsChoice.vue'
import type { ConsentSaveResult } from './useOptionalAnalytics'

vi.stubGlobal(
  'ResizeObserver',
  class {
    observe() {}
    disconnect() {}
  },
)

const ERROR = '[role="alert"]'
let answers: ((result: ConsentSaveResult) => void)[]
const controller = {
  read: vi.fn(),
  choose: () => new Promise<ConsentSaveResult>(resolve => answers.push(resolve)),
}
function open(choice: string) {
  controller.read.mockReturnValue(choice)
  const panel = mount(OptionalAnalyticsChoice, {
    props: { controller },
    attachTo: document.body,
    global: { stubs: { RouterLink: true } },
  })
  const names = () => panel.findAll('button').map(button => button.text())
  const press = (name: string) => panel.findAll('button')[names().indexOf(name)]!.trigger('click')
  return { panel, names, press }
}
beforeEach(() => {
  answers = []
})

it('asks until there is an answer, then steps back', async () => {
  const { panel, names, press } = open('unknown')
  expect(names()).toEqual(['Без аналитики', 'Разрешить аналитику'])
  await press('Разрешить аналитику')
  expect(panel.get('section').attributes('aria-busy')).toBe('true')
  answers[0]!({ saved: true, choice: 'accepted' })
  await flushPromises()
  expect(names()).toEqual(['Настройки аналитики'])
  expect(document.activeElement?.textContent).toContain('Настройки аналитики')
  controller.read.mockReturnValue('accepted')
  await press('Настройки аналитики')
  expect(names()).toContain('Закрыть')
})

it('stays open when the choice could not be saved', async () => {
  const { panel, names, press } = open('unknown')
  await press('Разрешить аналитику')
  answers[0]!({ saved: false, choice: 'declined' })
  await flushPromises()
  expect(panel.find(ERROR).exists()).toBe(true)
  expect(names()).toEqual(['Без аналитики', 'Разрешить аналитику'])
})

it('listens to the last choice alone', async () => {
  const { panel, names, press } = open('unknown')
  await press('Разрешить аналитику')
  await press('Без аналитики')
  answers[0]!({ saved: false, choice: 'declined' })
  await flushPromises()
  expect([panel.find(ERROR).exists(), panel.find('[role="status"]').exists()]).toEqual([false, true])
  answers[1]!({ saved: true, choice: 'declined' })
  await flushPromises()
  expect(names()).toEqual(['Настройки аналитики'])
})
