import { idOf } from '../demo'
import { find } from '../refusal'
import type { State, User } from '../state'

// The steps that an answer can propose. None is taken before somebody has pressed its button.

const step = (id: string, risk: string, confirmation: string, input: object) => ({
  id,
  input,
  risk,
  confirmation,
  ownership: 'client-owned',
  executable: false,
})

export type Proposal = ReturnType<typeof step>

/** The client refuses longer ones. */
const longestName = 40
const longestMessage = 1000

const emergencyNumbers = { emergency: '112', fire: '101', police: '102', ambulance: '103', gas: '104' }
export type EmergencyService = keyof typeof emergencyNumbers

const someone = ({ id, full_name }: User) => ({ userId: id, name: full_name.slice(0, longestName) })

export const openScreen = (route: string) => step('ui.open_screen', 'R0', 'none', { route })

export const startRoute = (destination: string) =>
  step('navigation.start', 'R2', 'visual', { destination: destination.slice(0, 240) })

export const startCall = (to: User, video: boolean) =>
  step('call.start', 'R3', 'full-review', { ...someone(to), video })

export function sendMessage(state: State, from: User, to: User, text: string) {
  const chat = [...state.chats.values()].find(
    ({ help_request_id, members }) =>
      help_request_id === null && members.includes(from.id) && members.includes(to.id),
  )
  const message = { chatId: chat?.id ?? null, text: text.slice(0, longestMessage) }
  return step('chat.send_message', 'R3', 'full-review', { ...someone(to), ...message })
}

export const callEmergency = (service: EmergencyService) =>
  step('phone.emergency_call', 'R2', 'visual', { service, number: emergencyNumbers[service] })

export const createDraft = (problemType: string, offeredPrice: number, description: string) =>
  step('help_request.create_draft', 'R3', 'full-review', { problemType, offeredPrice, description })

/** One of each kind, for tests that name only the kind. */
export function exampleOf(state: State, user: User, kind: unknown) {
  const igor = find(state.users, idOf('igor'))
  const examples = [
    openScreen('my-requests'),
    startRoute('Аэропорт Храброво'),
    startCall(igor, false),
    sendMessage(state, user, igor, 'Здравствуйте! Нужна помощь с машиной.'),
    callEmergency('emergency'),
    createDraft('battery', 700, 'Сел аккумулятор, машина не заводится. Нужно прикурить.'),
  ]
  return examples.find(({ id }) => id === kind)
}
