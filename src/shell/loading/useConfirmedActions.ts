import { computed, ref, watch } from 'vue'
import type { Run } from '@/lib/useLatest'
import { accepted } from '@/server/api/replies'
import { failureText } from '../errorTexts/failureText'
import { useSending } from './useSending'

export interface ConfirmedAction<Entry> {
  /** What it makes of the entry. */
  change: Partial<Entry>
  /** The entry no longer allows it. */
  isPast?: (entry: Entry) => boolean
  /** Says why its dialog closes, where nothing else does. */
  missed?: (entry: Entry) => void
  /** What to say when nobody knows why it has failed. */
  failed: () => string
  done?: () => void
  /** For actions whose failures mean something of their own. */
  explain?: typeof failureText
}

/**
 * Actions on the entries of a list. Each is confirmed in a dialog, which stays open when the action fails, and closes
 * as soon as the entry shows its change, be it by an earlier attempt whose reply was lost, no longer allows it, or has
 * gone.
 */
export function useConfirmedActions<Kind extends string, Entry extends { id: string }>(
  { find, reload }: { find: (id: unknown) => Entry | undefined; reload: () => unknown },
  actions: Partial<Record<Kind, ConfirmedAction<Entry>>>,
  /** Lets the list show a change that the service has accepted. */
  show: (id: string, change: Partial<Entry>) => void,
) {
  const opened = ref<Kind>()
  const entryId = ref<string>()
  const entry = computed(() => find(entryId.value))
  const action = computed(() => opened.value && actions[opened.value])
  /** What others have done is no success of this person. */
  let isAsked = false
  const { isSending, error, send, end } = useSending(
    take,
    () => action.value!.failed(),
    (failure, fallback) => (action.value?.explain ?? failureText)(failure, fallback),
  )

  async function take(_: Run, ask: (entry: Entry) => Promise<unknown>) {
    const [about, taken] = [entry.value, action.value]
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
    action.value &&
    Object.entries(action.value.change).every(
      ([field, value]) => entry.value?.[field as keyof Entry] === value,
    )
  const isPast = () => entry.value && action.value?.isPast?.(entry.value)
  watch([isTaken, isPast], ([taken, past]) => {
    if (!taken && !past) return
    const { done, missed } = action.value!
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
