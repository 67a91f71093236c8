import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import ProposedStep from './ProposedStep.vue'

const act = vi.fn()
const presentationPending = ref(false)
vi.mock('../assistant', () => ({ useAssistant: () => ({ act, dialog: { presentationPending } }) }))

const userId = '7f0c2f1e-5b7a-4d52-9a53-0f6f1f0c1a11'
const igor = { userId, name: 'Игорь <b>' }
const show = (id: string, risk: string, input: object, confirmation = 'full-review') =>
  mount(ProposedStep, {
    props: {
      first: true,
      proposal: { id, risk, input, confirmation, ownership: 'client-owned', executable: false } as never,
    },
  })

/** What can be read, line by line, with the button last. */
const linesOf = (step: ReturnType<typeof show>) =>
  step.findAll('h3, p, blockquote, button').map(part => part.text())

const description = 'Сел аккумулятор, нужны провода'
it.each([
  ['ui.open_screen', 'R0', { route: 'legal' }, ['Открыть: Документы и политика']],
  ['navigation.start', 'R2', { destination: ' Храброво ' }, ['Маршрут: Храброво', 'Открыть навигатор']],
  ['call.start', 'R3', { ...igor, video: false }, ['Звонок: Игорь <b>', 'Позвонить: Игорь <b>']],
  ['call.start', 'R3', { ...igor, video: true }, ['Видеозвонок: Игорь <b>', 'Позвонить: Игорь <b>']],
  [
    'chat.send_message',
    'R3',
    { ...igor, chatId: null, text: 'Где\nвы?' },
    ['Сообщение для: Игорь <b>', 'Где\nвы?', 'Отправить'],
  ],
  [
    'help_request.create_draft',
    'R3',
    { description, problemType: 'battery', offeredPrice: 0 },
    ['Черновик заявки', 'Тип: аккумулятор', 'Вознаграждение: 0\u00A0₽', description, 'Заполнить заявку'],
  ],
  [
    'help_request.create_draft',
    'R3',
    { description, problemType: 'spaceship' },
    ['Черновик заявки', 'Тип: spaceship', description, 'Заполнить заявку'],
  ],
  ['help_request.create_draft', 'R3', { description }, ['Черновик заявки', description, 'Заполнить заявку']],
])('says all that %s (%s) with %o acts on, and only its press does it', async (id, risk, input, lines) => {
  act.mockClear()
  presentationPending.value = false
  const step = show(id, risk, input)
  expect(linesOf(step)).toEqual(lines)
  expect(act).not.toHaveBeenCalled()
  presentationPending.value = true
  await step.vm.$nextTick()
  expect(step.get('button').element.disabled).toBe(true)
  presentationPending.value = false
  await step.vm.$nextTick()
  await step.get('button').trigger('click')
  expect(act).toHaveBeenCalledOnce()
})

it('lets people call for help whatever goes on', async () => {
  presentationPending.value = true
  const step = show('phone.emergency_call', 'R2', { service: 'ambulance', number: '103' }, 'visual')
  expect(linesOf(step)).toEqual(['Набрать 103 — скорая помощь'])
  await step.get('button').trigger('click')
  expect(act).toHaveBeenCalledWith({ kind: 'emergency', what: { service: 'ambulance', number: '103' } })
})

it.each([
  ['an unknown kind', 'payment.start', 'R4', {}],
  ['a number of another service', 'phone.emergency_call', 'R2', { service: 'ambulance', number: '112' }],
])('only shows %s', async (_, id, risk, input) => {
  presentationPending.value = false
  const step = show(id, risk, input, 'visual')
  expect(step.text()).toContain(`${id} ${risk}`)
  expect(step.get('button').element.disabled).toBe(true)
})
