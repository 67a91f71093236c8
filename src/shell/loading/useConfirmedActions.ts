import { computed, ref, watch } from 'vue'
import type { Run } from '@/lib/useLatest'
import { accepted } from '@/server/api/replies'
import { failureText } from '../errorTexts/failureText'
import { useSending } from './useSending'

export interface ConfirmedAction<Entry> {
  /** What it makes of the entry. */
  change: Partial<Entry>
  /** Nobody can take it any more. */
  isPast?: (entry: Entry) => boolean
  /** Says why its dialog closes, where nothing else does. */
  missed?: (entry: Entry) => void
  /** What to say when nobody knows why it has failed. */
  failed: () => string
  done?: () => void
  /** For steps whose failures mean something of their own. */
  explain?: typeof failureText
}

/**
 * Steps on the entries of a list. Each is confirmed in a dialog, which stays open when the step fails, and closes as
 * soon as the entry has taken it, be it by an earlier attempt whose reply was lost, can't take it any more, or has gone.
 */
export function useConfirmedActions<Kind extends string, Entry extends { id: string }>(
  { find, reload }: { find: (id: unknown) => Entry | undefined; reload: () => unknown },
  steps: Partial<Record<Kind, ConfirmedAction<Entry>>>,
  /** Lets the list show a step that the service has accepted. */
  show: (id: string, change: Partial<Entry>) => void,
) {
  const opened = ref<Kind>()
  const entryId = ref<string>()
  const entry = computed(() => find(entryId.value))
  const step = computed(() => opened.value && steps[opened.value])
  /** What others have done is no success of this person. */
  let isAsked = false
  const { isSending, error, send, end } = useSending(
    take,
    () => step.value!.failed(),
    (failure, fallback) => (step.value?.explain ?? failureText)(failure, fallback),
  )

  async function take(_: Run, ask: (entry: Entry) => Promise<unknown>) {
    const [about, taken] = [entry.value, step.value]
    if (!about || !taken) return
    isAsked = true
    try {
      accepted(await ask(about))
      show(about.id, taken.change)
    } catch (failure) {
      void reload()
      throw failure
    }
  }

  function open(kind: Kind, { id }: Entry) {
    if (opened.value) return
    entryId.value = id
    isAsked = false
    opened.value = kind
  }
  function close() {
    opened.value = undefined
    end()
  }

  const isTaken = () =>
    step.value &&
    Object.entries(step.value.change).every(([field, value]) => entry.value?.[field as keyof Entry] === value)
  const isPast = () => entry.value && step.value?.isPast?.(entry.value)
  watch([isTaken, isPast], ([taken, past]) => {
    if (!taken && !past) return
    const { done, missed } = step.value!
    const now = entry.value!
    close()
    if (!taken) missed?.(now)
    else if (isAsked) done?.()
  })
  watch(
    () => Boolean(opened.value) && !entry.value,
    isGone => isGone && close(),
  )

  return { opened, entry, isSending, error, open, close, send }
}
