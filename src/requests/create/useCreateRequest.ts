import { computed, onMounted, onUnmounted, reactive, ref, shallowRef } from 'vue'
import { takeRequestDraft } from '@/assistant/assistantRequestDraftCore'
import { useLatest } from '@/lib/useLatest'
import { logger } from '@/server/logger'
import { openOverlay } from '@/ui/overlayBack'
import { fetchRequestConfig } from '../requestConfig'
import { readRequestSettings, type RequestSettings } from './requestSettings'
import { STEPS, whatIsMissing, type RequestForm } from './requestSteps'
import type { RequestTemplate } from './requestTemplates'
import { useAssistantDrafts } from './useAssistantDrafts'
import { useFormMessage } from './useFormMessage'
import { useRequestPhotos } from './useRequestPhotos'
import { useRequestPlace } from './useRequestPlace'
import { useRequestPublishing } from './useRequestPublishing'

/** The form for a new help request, in four steps. */
export function useCreateRequest() {
  const form = reactive<RequestForm>({ problemType: '', description: '', amount: 500 })
  const settings = shallowRef<RequestSettings | null>(null)
  const settingsState = ref<'loading' | 'ready' | 'error'>('loading')
  const message = useFormMessage()
  const photos = useRequestPhotos(message)
  const place = useRequestPlace(message)
  const publishing = useRequestPublishing({ form, settings, message, photos, place })

  /** The person has chosen the amount; nothing recommended takes its place any more. */
  let isAmountChosen = false
  function chooseAmount(amount: number | null) {
    form.amount = amount
    isAmountChosen = true
  }
  function recommendAmount(amount: number) {
    if (!isAmountChosen) form.amount = amount
  }
  function takeTemplate({ type, description, amount }: RequestTemplate) {
    Object.assign(form, { problemType: type, description })
    recommendAmount(amount)
  }

  const step = ref(0)
  const missing = computed(() =>
    whatIsMissing({
      step: STEPS[step.value]!,
      form,
      settings: settings.value,
      hasFailed: settingsState.value === 'error',
      hasPlace: place.place.value !== null,
      isPreparingPhotos: photos.isPreparing.value,
    }),
  )
  function next() {
    step.value++
    if (STEPS[step.value] === 'price') place.detectIfNeeded()
  }
  const goBack = () => step.value > 0 && step.value--
  // The back button of a phone would leave the form, with all that has been written. Any dialog lies above it.
  const back = openOverlay({ back: goBack, rank: -1 })
  onUnmounted(back.close)

  const drafts = useAssistantDrafts({
    form,
    settings,
    chooseAmount,
    showDetails: () => (step.value = STEPS.indexOf('details')),
  })

  const reading = useLatest()
  async function loadSettings() {
    const run = reading.start()
    settingsState.value = 'loading'
    try {
      const read = readRequestSettings(await fetchRequestConfig(run.signal))
      if (!run.current) return
      settings.value = read
      form.problemType = read.problemTypes[0]!.value
      form.amount = Math.min(Math.max(form.amount ?? 0, read.minAmount), read.maxAmount)
      settingsState.value = 'ready'
      drafts.applyDraft(takeRequestDraft())
      place.detectIfNeeded()
    } catch (error) {
      if (!run.current) return
      settingsState.value = 'error'
      logger.warn('Request config unavailable', error)
    }
  }
  onMounted(loadSettings)

  return {
    form,
    settings,
    settingsState,
    loadSettings,
    step,
    missing,
    next,
    goBack,
    chooseAmount,
    recommendAmount,
    takeTemplate,
    message,
    photos,
    place,
    publishing,
    drafts,
  }
}
