import { computed, ref, shallowRef, watch } from 'vue'
import type { Run } from '@/lib/useLatest'
import { useSending } from '@/shell/loading/useSending'
import { errorCodeOf, isUnclear } from './adminFailures'
import { adminRequest } from './adminRequest'

interface VersionedSettings<Value> {
  path: string
  parse(reply: unknown): Value
  /** Fills the form with what holds now. */
  fill(now: Value): void
  /** What is written in the form and was kept elsewhere comes back after a load. */
  restore?(): void
  /** Whether the form says something else. */
  differs(held: Value): boolean
  /** What is sent to have it hold, with the revision that it is made for. */
  change(held: Value): object
  /** By this code the service says that somebody else was faster. */
  conflictCode: string
  words(key: 'failed' | 'conflict'): string
}

/**
 * Loads settings into a form and saves them. The service accepts a change only with the newest revision.
 * After a lost reply they are loaded again, to see whether they were saved: otherwise the next try would be refused
 * because of the first, as if somebody else had changed them.
 */
export function useVersionedSettings<Value>(settings: VersionedSettings<Value>) {
  const held = shallowRef<Value>()
  const isSaved = ref(false)
  let isUnanswered = false
  const { send, onItsWay, error } = useSending(
    (run, step: (run: Run) => Promise<unknown>) => step(run),
    () => settings.words('failed'),
    (failure, fallback) =>
      errorCodeOf(failure) === settings.conflictCode ? settings.words('conflict') : fallback,
  )

  const isDirty = computed(() => held.value !== undefined && settings.differs(held.value))
  watch(isDirty, dirty => dirty && (isSaved.value = false))

  const ask = async ({ signal }: Run, options?: { method: 'PUT'; body: object }) =>
    settings.parse(await adminRequest(settings.path, { ...options, signal, seconds: 30 }))
  function take(now: Value) {
    held.value = now
    settings.fill(now)
  }

  async function load(run: Run) {
    isSaved.value = false
    take(await ask(run))
    settings.restore?.()
  }
  async function save(run: Run) {
    const body = settings.change(held.value!)
    const now = await ask(run, { method: 'PUT', body }).catch(async (failure: unknown) => {
      isUnanswered ||= isUnclear(failure)
      if (!isUnanswered) throw failure
      const now = await ask(run)
      if (settings.differs(now)) throw failure
      return now
    })
    isUnanswered = false
    take(now)
    isSaved.value = true
  }
  void send(load)

  return {
    held,
    isSaved,
    isDirty,
    steps: { load, save },
    send,
    /** The step that is under way. */
    step: onItsWay,
    error,
    /** Back to what holds. */
    reset() {
      take(held.value!)
      isSaved.value = false
    },
  }
}
