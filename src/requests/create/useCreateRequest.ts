import { computed, onMounted, onUnmounted, ref, watch } from 'vue'
import { takeRequestDraft } from '@/assistant/assistantRequestDraftCore'
import { keepOwnWords, ownWords } from '@/assistant/ownWords'
import { codedError } from '@/lib/codedError'
import { limit } from '@/lib/limit'
import type { Run } from '@/lib/useLatest'
import { keepUpToDate } from '@/shell/loading/keepUpToDate'
import { useLoad } from '@/shell/loading/useLoad'
import { protectDraft } from '@/shell/recovery/typing'
import { openOverlay } from '@/ui/overlayBack'
import { useKeptForm } from '../useKeptForm'
import { fetchRequestConfig } from './requestConfig'
import { findMissingPart, REQUEST_FORM_STEPS, type RequestForm } from './requestSteps'
import { isTemplate, type RequestTemplate } from './requestTemplates'
import { useAssistantDrafts } from './useAssistantDrafts'
import { useFormMessage } from './useFormMessage'
import { useRequestPhotos } from './useRequestPhotos'
import { useRequestPlace } from './useRequestPlace'
import { useRequestPublishing } from './useRequestPublishing'

/** Roubles, until it is known what help with the trouble costs. */
const USUAL_AMOUNT = 500

/** The form for a new help request, in four steps. */
export function useCreateRequest() {
  const { form, forget } = useKeptForm<RequestForm>('request', {
    problemType: '',
    description: '',
    offered: '',
    amount: USUAL_AMOUNT,
    isAmountChosen: false,
    place: { mode: 'auto', typed: { address: '', latitude: '', longitude: '' }, given: null, found: null },
  })
  const {
    content: settings,
    state: settingsState,
    errorTitle: settingsError,
    load: loadSettings,
  } = useLoad(fetchSettings)
  const message = useFormMessage()
  const photos = useRequestPhotos(message)
  const place = useRequestPlace(message, form.place)
  const step = ref(0)
  const publishing = useRequestPublishing({ form, forget, step, settings, message, photos, place })

  const chooseAmount = (amount: number | null) => Object.assign(form, { amount, isAmountChosen: true })
  function recommendAmount(amount: number) {
    if (!form.isAmountChosen) form.amount = amount
  }
  /** Whoever corrects the trouble doesn't mean the words and the sum of a template for another one. */
  function chooseType(problemType: string) {
    form.problemType = problemType
    if (isTemplate(form.offered)) form.description = ownWords(form)
    const { minAmount, maxAmount } = settings.value!
    recommendAmount(limit(USUAL_AMOUNT, minAmount, maxAmount))
  }
  function takeTemplate({ type, description: offered, amount }: RequestTemplate) {
    Object.assign(form, { problemType: type, description: keepOwnWords(offered, ownWords(form)), offered })
    recommendAmount(amount)
  }

  /** Whether the person has picked the kind of trouble: the form begins with the first one by itself. */
  const isTypeChosen = () => form.problemType !== (settings.value?.problemTypes[0]?.value ?? '')
  protectDraft(() => Boolean(step.value || form.description || photos.photos.value.length || isTypeChosen()))
  const missing = computed(() =>
    findMissingPart({
      step: REQUEST_FORM_STEPS[step.value]!,
      form,
      settings: settings.value,
      hasFailed: settingsState.value === 'error',
      hasPlace: place.place.value !== null || place.isTyped.value,
      isPreparingPhotos: photos.isPreparing.value,
    }),
  )
  const isPriceStep = () => REQUEST_FORM_STEPS[step.value] === 'price'

  /** False when the place that somebody has written down can't be used. */
  async function next() {
    if (isPriceStep() && !place.place.value) {
      if (!(await place.takeTyped())) return false
      const hasChangedMind = !isPriceStep() || !place.place.value
      if (hasChangedMind) return true
    }
    if (isPriceStep()) void place.compareAddress()
    step.value++
    void place.locate()
    return true
  }
  const goBack = () => step.value > 0 && step.value--
  // The back button of a phone would leave the form, with all that has been written. Any dialog lies above it.
  const back = openOverlay({ back: goBack, rank: -1 })
  onUnmounted(back.close)

  const drafts = useAssistantDrafts({
    form,
    settings,
    isBegun: () => Boolean(step.value || ownWords(form) || isTypeChosen()),
    chooseAmount,
    showDetails: () => (step.value = REQUEST_FORM_STEPS.indexOf('details')),
  })

  watch(settings, read => {
    if (!read) return
    const { problemTypes, minAmount, maxAmount } = read
    const isOffered = problemTypes.some(({ value }) => value === form.problemType)
    if (!isOffered) form.problemType = problemTypes[0]!.value
    form.amount = limit(form.amount ?? 0, minAmount, maxAmount)
    drafts.applyDraft(takeRequestDraft())
    void place.locate()
  })
  onMounted(loadSettings)

  /** Whoever has come during a pause waits here until it is over. */
  const isPaused = () => settings.value?.requestsPaused === true
  async function endPause() {
    const now = isPaused() ? await fetchSettings().catch(() => null) : null
    if (now?.requestsPaused === false) settings.value = now
  }
  keepUpToDate(endPause, { isUnsure: isPaused })

  return {
    form,
    forget,
    settings,
    settingsState,
    settingsError,
    loadSettings,
    step,
    missing,
    next,
    goBack,
    chooseAmount,
    recommendAmount,
    chooseType,
    takeTemplate,
    message,
    photos,
    place,
    publishing,
    drafts,
  }
}

/** Taken as a whole or not at all. */
async function fetchSettings(run?: Run) {
  const settings = await fetchRequestConfig(run)
  const { problemTypes, maxRequestsPerDay } = settings
  const hasNames = problemTypes.length > 0 && problemTypes.every(({ value, label }) => value && label)
  if (!hasNames || !maxRequestsPerDay) throw codedError('REQUEST_CONFIG_INCOMPLETE')
  return settings
}
