import { computed, onScopeDispose, watch } from 'vue'
import { useRouter } from 'vue-router'
import { listen } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { useLatest } from '@/lib/useLatest'
import { useAuthStore } from '@/server/auth/authStore'
import { settings } from '@/settings'
import { grant, renew, revoke } from './consentOnService'
import { createAnalyticsConsentRecord, type ConsentChoice, type ConsentDecision } from './consentRecord'
import { createMetricaClient } from './counter'
import { isQuestionOpen } from './question'

export interface ConsentSaveResult {
  saved: boolean
  /** What holds from now on. */
  choice: ConsentChoice
}

export interface AnalyticsConsentController {
  read(): ConsentChoice
  choose(choice: ConsentDecision): Promise<ConsentSaveResult>
}

/**
 * Counts visits to the landing pages by visitors who have agreed to it. Null in the phone's application, and where
 * no counter is set.
 */
export function useOptionalAnalytics(): AnalyticsConsentController | null {
  if (isNativeShell() || !settings.analyticsCounter) return null
  const router = useRouter()
  const auth = useAuthStore()
  const record = createAnalyticsConsentRecord()
  const counter = createMetricaClient()

  /** Who has the choice; null while that isn't certain. */
  const visitor = computed(() => {
    const { authBootstrapState: state, token, user } = auth
    if (state === 'anonymous' && !token && !user) return 'guest'
    return state === 'verified' && token && user ? 'account' : null
  })

  /** Ended by the next choice alone: one that a changed sign-in interrupts must still come to its end. */
  const choices = useLatest({ changesSignIn: true })
  const steps = useLatest()
  let isCounting = false
  let clientId: Promise<string | null> | null = null

  /** Nothing is counted until the consent is certain again. */
  function pause() {
    isCounting = false
    counter.stop()
    return steps.start()
  }

  function count() {
    isCounting = true
    clientId = counter.count(router.currentRoute.value)
  }

  async function choose(choice: ConsentDecision): Promise<ConsentSaveResult> {
    const mine = choices.start()
    const step = pause()
    const who = visitor.value
    if (!who && choice === 'accepted') return { saved: false, choice: record.read() }

    const isStored = record.write(choice)
    if (choice === 'declined') {
      // Holds from now on, whatever the line is like: the service is told again at every start.
      if (who === 'account') void revoke(step)
      return { saved: isStored, choice }
    }
    if (isStored) {
      count()
      if (who === 'guest' || (await grant(step, await clientId))) return { saved: true, choice }
    }
    // A consent that doesn't hold everywhere is taken back everywhere.
    if (mine.current) await choose('declined')
    return { saved: false, choice: 'declined' }
  }

  /**
   * Takes up an earlier choice for whoever is here now. An account must have agreed as well; a device on which nobody
   * has chosen yet leaves alone what was chosen on another.
   */
  async function restore(confirm = renew) {
    const step = pause()
    const isAccount = visitor.value === 'account'
    if (!visitor.value) return
    if (record.read() === 'accepted') {
      if (!isAccount || (await confirm(step))) count()
    } else if (isAccount && record.read() === 'declined') await revoke(step)
  }

  watch(visitor, () => void restore(), { immediate: true, flush: 'sync' })
  // A guest who has agreed takes that along: the service doesn't know it of the new account.
  auth.$onAction(({ name, after }) => {
    if (name !== 'register') return
    after(reply => {
      if (reply) void restore(async step => grant(step, await clientId))
    })
  })

  const removals = [
    router.beforeEach(() => counter.stop()),
    router.afterEach(() => {
      if (isCounting) count()
    }),
  ]
  listen(window, 'storage', event => {
    if (!record.isChangedBy(event)) return
    const choice = record.read()
    isQuestionOpen.value = choice === 'unknown'
    if (choice === 'declined') void choose(choice)
    else if (choice === 'unknown') pause()
  })
  onScopeDispose(() => {
    removals.forEach(remove => remove())
    pause()
  })
  return { read: record.read, choose }
}
