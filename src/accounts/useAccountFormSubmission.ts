import { computed, ref, shallowRef, useTemplateRef, watch } from 'vue'
import { useRouter, type RouteLocationRaw } from 'vue-router'
import { codedError } from '@/lib/codedError'
import { listen } from '@/lib/listen'
import { useHasLasted } from '@/lib/useHasLasted'
import { useLatest } from '@/lib/useLatest'
import { isCancellationError, refusalCode } from '@/server/api/requestErrors'
import { checkPageReachable } from '@/shell/recovery/checkPageReachable'
import { isStaleModuleError } from '@/shell/recovery/staleModule'
import { leadToMissing, MISSING_FIELD_SELECTOR } from '@/ui/missing'

/** An error that comes from no reply: its text by the key, and the field that it stands at, if any. */
export const createFormError = (localeKey: string, formField?: string) =>
  codedError('FORM_MISTAKE', localeKey, { localeKey, formField })

const PATIENCE_MS = 10_000

/** iPhones take "next" on their keyboard for the end of the form. */
function goToNextField(event: KeyboardEvent) {
  if (event.key !== 'Enter') return
  const form = event.currentTarget as HTMLFormElement
  const fields = [...form.querySelectorAll<HTMLInputElement>('[enterkeyhint]')]
  const place = fields.indexOf(event.target as HTMLInputElement)
  const next = place >= 0 && fields.slice(place + 1).find(field => !field.value)
  if (!next) return
  event.preventDefault()
  next.focus()
}

/**
 * A form of the account; its element has `ref="form"`. It sends one request at a time and gives it up when the page
 * closes. The last failure is kept itself, not its text, which follows the language. `submit` opens the route that its
 * work returns, if any. `fields` names the field at fault for each refusal code.
 */
export function useAccountFormSubmission(
  describe: (failure: unknown) => string,
  fields: Record<string, string> = {},
) {
  const router = useRouter()
  const form = useTemplateRef<HTMLFormElement>('form')
  watch(form, element => {
    if (!element) return
    listen(element, 'keydown', goToNextField)
    // Whoever is mending it needn't go on reading what was wrong.
    listen(element, 'input', ({ target }) => (target as Element).matches(MISSING_FIELD_SELECTOR) && forget())
  })
  const isBusy = ref(false)
  const takesLong = useHasLasted(isBusy, PATIENCE_MS)
  const failure = shallowRef<unknown>()
  const sending = useLatest({ changesSignIn: true })
  /** Known once the work is done. When that page doesn't load, the next press only goes there. */
  const next = shallowRef<RouteLocationRaw | void>()

  async function submit(work: (signal: AbortSignal) => Promise<RouteLocationRaw | void>) {
    if (isBusy.value) return
    const run = sending.start()
    isBusy.value = true
    failure.value = undefined
    try {
      next.value ??= await work(run.signal)
      if (next.value) await router.replace(next.value)
      next.value = undefined
    } catch (error) {
      const isStale = isStaleModuleError(error)
      // Then the page comes anew, where they are going.
      if (isStale && (await checkPageReachable())) return
      if (!run.current || isCancellationError(error)) return
      failure.value = isStale ? codedError('ERR_NETWORK') : error
      await leadToMissing(form.value)
      // It may stand below the keyboard.
      form.value?.querySelector('[role="alert"]')?.scrollIntoView({ block: 'center' })
    } finally {
      if (run.current) isBusy.value = false
    }
  }

  /** Gives the work up. Where it was done at that very moment, it stays done. */
  function stop(remark?: unknown) {
    sending.end()
    isBusy.value = false
    failure.value = remark
    form.value?.querySelector<HTMLElement>('[type="submit"]')?.focus()
  }

  const forget = () => void (failure.value = undefined)

  const text = computed(() => (failure.value ? describe(failure.value) : undefined))
  const field = computed(
    () =>
      (failure.value as { formField?: string } | undefined)?.formField ?? fields[refusalCode(failure.value)],
  )
  return {
    isBusy,
    submit,
    /** After so long people may want to give it up. */
    canStop: computed(() => takesLong.value && !next.value),
    stop,
    /** What was wrong is no more: something else has been asked for. */
    forget,
    /** What is wrong with this field. */
    mistake: (name: string) => (field.value === name ? text.value : undefined),
    /** What is wrong with none of them. */
    trouble: computed(() => (field.value ? undefined : text.value)),
  }
}
