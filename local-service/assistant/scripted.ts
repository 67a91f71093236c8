import * as v from 'valibot'
import type { State, User } from '../state'
import { exampleOf } from './proposals'
import { refusalNamed } from './refusals'

/** What a test wants instead of the usual answer: other members, or a refusal. */
export const Scripted = v.union([v.strictObject({ refuse: v.string() }), v.record(v.string(), v.unknown())])

/** The usual answer, unless a test has told another one; each of those counts once. */
export function answerAsTold<Usual extends object>(state: State, user: User, usual: Usual): Usual {
  const told = state.scriptedAnswers.get(user.id)?.shift()
  if (!told) return usual
  if (typeof told.refuse === 'string') throw refusalNamed(told.refuse)
  const { proposals } = told
  const full = Array.isArray(proposals) && {
    proposals: proposals.map((proposal: unknown) => exampleOf(state, user, proposal) ?? proposal),
  }
  return { ...usual, ...told, ...full }
}
