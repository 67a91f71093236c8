import { withDeadline } from './withDeadline'

/** What the phone answers to a call. Nobody waits long for one that is silent. */
export const phoneAnswer = <Answer>(call: () => Promise<Answer>) => withDeadline(5000, call)
