import type { CallType } from '../callState'
import type { Direction } from '../call'

/** What a person reads about a call that couldn't begin. */
export function callFailureMessage(
  _failure: unknown,
  { direction }: { callType: CallType; direction: Direction },
): string {
  return direction === 'incoming'
    ? 'Не удалось принять звонок. Повторите попытку.'
    : 'Не удалось начать звонок. Повторите попытку.'
}
