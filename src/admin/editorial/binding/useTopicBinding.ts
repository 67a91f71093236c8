import { computed, ref, shallowRef, watch } from 'vue'
import type { Run } from '@/lib/useLatest'
import { statusOf } from '@/server/api/requestErrors'
import { useSending } from '@/shell/loading/useSending'
import { errorCodeOf, isUnclear } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import {
  adoptionContract,
  bindingStateContract,
  type BindingArticle,
  type EditorialBindingState,
  type EditorialTopic,
} from './bindingContract'
import t from './bindingTexts'

interface Outcome {
  adopted(article: BindingArticle): void
  updated(article: BindingArticle): void
  /** The administrator has no right to it. */
  refused(): void
}

const LIMITS: Record<string, 'dailyLimit' | 'weeklyLimit' | 'weeklyFeatureLimit'> = {
  PROJECT_EDITORIAL_ADOPTION_DAILY_LIMIT: 'dailyLimit',
  PROJECT_EDITORIAL_ADOPTION_WEEKLY_LIMIT: 'weeklyLimit',
  PROJECT_EDITORIAL_ADOPTION_WEEKLY_FEATURE_LIMIT: 'weeklyFeatureLimit',
}

/** Binds a draft to a topic that somebody has chosen and looked at. One request at a time. */
export function useTopicBinding(articleId: number, outcome: Outcome) {
  const path = `/articles/${articleId}/project-editorial`
  const binding = shallowRef<EditorialBindingState | null>(null)
  const topicKey = ref('')
  const topic = computed(() => binding.value?.topics.find(topic => topic.topicKey === topicKey.value))
  const medium = ref<'loading' | 'ready' | 'failed'>('loading')
  const isReviewed = ref(false)
  /** Each time that a topic is shown its photo or film loads anew. */
  const showing = ref(0)

  let sent: EditorialTopic | undefined
  /** The draft may have been bound without an answer: until the dialog is opened anew, it can only be looked at. */
  const isUncertain = ref(false)

  async function look({ signal }: Run) {
    const reply = await adminRequest(path, { signal, seconds: 30 })
    const now = bindingStateContract(articleId).read(reply)
    binding.value = now
    if (sent && sent.topicKey === now.boundTopicKey) {
      outcome.adopted(adoptionContract(articleId, sent).read(reply).article)
    } else outcome.updated(now.article)
  }

  async function bind({ signal }: Run, topic: EditorialTopic) {
    sent = topic
    const body = {
      topicKey: topic.topicKey,
      expectedRevision: topic.revision,
      expectedArticleHash: binding.value?.articleHash,
      expectedMediaUrl: binding.value?.currentMediaUrl,
    }
    const reply = await adminRequest(path, { method: 'POST', body, signal, seconds: 180 })
    outcome.adopted(adoptionContract(articleId, topic).read(reply).article)
  }

  const { isSending, onItsWay, error, send } = useSending<EditorialTopic | void>(
    (run, topic) => (topic ? bind(run, topic) : look(run)),
    () => t('failed'),
    explain,
  )

  function explain(failure: unknown, fallback: string): string | void {
    const status = statusOf(failure)
    if (status === 403) return outcome.refused()
    if (onItsWay.value && isUnclear(failure)) isUncertain.value = true
    if (status !== 409) return fallback
    binding.value = null
    return t(LIMITS[errorCodeOf(failure)] ?? 'changed')
  }

  // Another topic, or the same one after the draft has been looked at again.
  watch(
    topic,
    () => {
      showing.value++
      medium.value = 'loading'
      isReviewed.value = false
      error.value = ''
    },
    { flush: 'sync' },
  )

  const canChoose = computed(() => Boolean(binding.value?.canAdopt && !isUncertain.value && !isSending.value))
  const missing = computed(() => {
    if (!topic.value || medium.value === 'failed') return 'choose'
    if (topic.value.mediaType !== binding.value?.currentMediaType) return 'otherKind'
    if (medium.value !== 'ready') return 'stillLoading'
    return isReviewed.value ? null : 'look'
  })

  async function adopt() {
    if (!canChoose.value || missing.value || !topic.value) return
    await send(topic.value)
    if (isUncertain.value) await send()
  }

  return {
    binding,
    topicKey,
    topic,
    medium,
    isReviewed,
    showing,
    isBinding: computed(() => Boolean(onItsWay.value)),
    isLooking: computed(() => isSending.value && !onItsWay.value),
    canChoose,
    missing,
    error: computed(() => {
      if (isUncertain.value) return t('uncertain')
      return topic.value && medium.value === 'failed' ? t('mediaFailed') : error.value
    }),
    refresh: () => send(),
    adopt,
  }
}
