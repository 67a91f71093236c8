import { codedError } from '@/lib/codedError'

interface Offered<Payload> {
  /** What the answer belongs to; another one's has to stay out. */
  scopeKey: string
  offerKey: string
  payload: Payload
}

interface Entry<Payload, Result> extends Offered<Payload> {
  answered: Promise<Result>
  resolve: (result: Result) => void
  reject: (failure: unknown) => void
}

interface QueueState {
  running: boolean
  pending: boolean
  scopeKey: string | null
  offerKey: string | null
  pendingOfferKey: string | null
}

const refuse = (code: string, message: string) => Promise.reject(codedError(code, message))
const stale = (message: string) => codedError('SDP_ANSWER_STALE', message)

function createEntry<Payload, Result>(offered: Offered<Payload>): Entry<Payload, Result> {
  let settle!: Pick<Entry<Payload, Result>, 'resolve' | 'reject'>
  const answered = new Promise<Result>((resolve, reject) => (settle = { resolve, reject }))
  return { ...offered, answered, ...settle }
}

/** Answers one offer at a time. Of those that come meanwhile only the newest is answered afterwards. */
export function createSdpAnswerQueue<Payload, Result>({
  executeAnswer,
  isCurrent = () => true,
  onStateChange,
}: {
  executeAnswer: (payload: Payload) => Promise<Result>
  isCurrent?: (payload: Payload) => boolean
  onStateChange?: (state: QueueState) => void
}) {
  let running: Entry<Payload, Result> | null = null
  let waiting: Entry<Payload, Result> | null = null

  const stateNow = (): QueueState => ({
    running: running !== null,
    pending: waiting !== null,
    scopeKey: (running ?? waiting)?.scopeKey ?? null,
    offerKey: running?.offerKey ?? null,
    pendingOfferKey: waiting?.offerKey ?? null,
  })
  const report = () => onStateChange?.(stateNow())

  async function run(entry: Entry<Payload, Result>) {
    running = entry
    report()
    const check = (message: string) => {
      if (running !== entry || !isCurrent(entry.payload)) throw stale(message)
    }
    try {
      await null
      check('SDP answer context is stale')
      const result = await executeAnswer(entry.payload)
      check('SDP answer context became stale')
      entry.resolve(result)
    } catch (failure) {
      entry.reject(failure)
    }
    if (running !== entry) return
    const next = waiting
    running = waiting = null
    if (next) void run(next)
    else report()
  }

  return {
    enqueue(offered: Offered<Payload>): Promise<Result> {
      const { scopeKey, offerKey } = offered
      if (!scopeKey || !offerKey)
        return refuse('SDP_ANSWER_INVALID', 'SDP answer queue requires scope and offer keys')
      if (running && running.scopeKey !== scopeKey)
        return refuse('SDP_ANSWER_SCOPE_BUSY', 'Another call answer is already in progress')

      const known = [running, waiting].find(entry => entry?.offerKey === offerKey)
      if (known) return known.answered

      const entry = createEntry<Payload, Result>(offered)
      if (running) {
        waiting?.reject(
          codedError('SDP_ANSWER_SUPERSEDED', 'Queued SDP offer was superseded by a newer offer'),
        )
        waiting = entry
        report()
      } else void run(entry)
      return entry.answered
    },
    /** An answer that is under way goes on, but nobody hears of it. */
    clear() {
      const dropped = [running, waiting]
      running = waiting = null
      for (const entry of dropped) entry?.reject(stale('SDP answer queue was cleared'))
      report()
    },
    get state() {
      return stateNow()
    },
  }
}
