import { computed, nextTick, ref, shallowRef, useTemplateRef } from 'vue'
import { codedError } from '@/lib/codedError'
import { useLatest } from '@/lib/useLatest'
import { isCancellationError } from '@/server/api/requestErrors'

/** What somebody has to mend before anything is sent: its text by the key, and the field that it stands at. */
export const formMistake = (localeKey: string, field?: string) =>
  codedError('FORM_MISTAKE', localeKey, { localeKey, field })

/**
 * A form of the account pages, with the template's `form`. It sends one request at a time and gives it up when the
 * page closes. The last failure is kept itself, not its text, which follows the language.
 */
export function useAccountForm(describe: (failure: unknown) => string) {
  const form = useTemplateRef<HTMLFormElement>('form')
  const isBusy = ref(false)
  const failure = shallowRef<unknown>()
  const sending = useLatest({ changesSignIn: true })

  async function submit(work: (signal: AbortSignal) => Promise<unknown>) {
    if (isBusy.value) return
    const run = sending.start()
    isBusy.value = true
    failure.value = undefined
    try {
      await work(run.signal)
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      failure.value = error
      await nextTick()
      form.value?.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus()
    } finally {
      if (run.current) isBusy.value = false
    }
  }

  const text = computed(() => (failure.value ? describe(failure.value) : undefined))
  const field = computed(() => (failure.value as { field?: string } | undefined)?.field)
  return {
    isBusy,
    submit,
    /** What is wrong with this field. */
    mistake: (name: string) => (field.value === name ? text.value : undefined),
    /** What is wrong with none of them. */
    trouble: computed(() => (field.value ? undefined : text.value)),
  }
}
