import type { Surroundings } from '../assistant'
import type { AssistantAction } from '../delivery/actionProposals'
import type { Talk } from './useTalk'

/** Carries out what the assistant has proposed and somebody has pressed. */
export function useActions(_talk: Talk, _surroundings: Surroundings) {
  return async (_action: AssistantAction) => {}
}
