import type { State, User } from '../state'

/** A question and its answer, by the reservation that the answer was sent under. */
export interface AssistantTurn {
  id: string
  user_id: string
  request_id: string
  attempt_id: string
  acknowledged: boolean
  created_at: string
  /** Null unless they are kept. */
  question: string | null
  answer: string | null
}

export const turnsOf = (state: State, user: User) =>
  [...state.assistantTurns.values()].filter(turn => turn.user_id === user.id)

/** What was asked and answered goes; that there was a question stays, for the daily limit. */
export function forgetTurns(state: State, user: User) {
  for (const turn of turnsOf(state, user)) Object.assign(turn, { question: null, answer: null })
}
