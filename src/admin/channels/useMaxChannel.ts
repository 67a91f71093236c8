import { computed, ref, shallowRef, watch } from 'vue'
import * as v from 'valibot'
import { keptText } from '@/lib/keptText'
import { pause } from '@/lib/pause'
import { shortDateAndTime } from '@/lib/formatDate'
import { statusOf } from '@/server/api/requestErrors'
import { fallbackTextOnly, useLoad } from '@/shell/loading/useLoad'
import type { Tone } from '@/ui/tone'
import { adminProfile } from '../access/adminSession'
import { errorCodeOf, isUnclear } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { createRetryableAttempts } from '../frame/createRetryableAttempts'
import { useAdminChanges } from '../frame/useAdminChanges'
import t from './channelsTexts'
import { MaxMessagesContract, MaxStatusContract } from './maxContract'

type Step = 'subscription' | 'post'

const LONGEST_POST = 4000
const LOOK_MS = 5000

const posts = createRetryableAttempts('adminMaxPosts', v.object({ text: v.string() }))

const errors = {
  MAX_NOT_CONFIGURED: 'notConfigured',
  MAX_WEBHOOK_NOT_CONFIGURED: 'webhookNotConfigured',
  MAX_RATE_LIMITED: 'rateLimited',
  MAX_INPUT_INVALID: 'input',
} as const
const isKnown = (code: string): code is keyof typeof errors => Object.hasOwn(errors, code)
function errorText(failure: unknown) {
  if (statusOf(failure) === 403) return t('error.forbidden')
  const code = errorCodeOf(failure)
  return t(`max.error.${isKnown(code) ? errors[code] : 'generic'}`)
}

/** What goes on in the channel at MAX, and what an administrator does there by hand. */
export function useMaxChannel() {
  const channel = useLoad(
    async ({ signal }) => {
      const [status, messages] = await Promise.all([
        adminRequest('/admin/max/status', { signal }),
        adminRequest('/admin/max/messages?count=10', { signal, isSuccessOptional: true }),
      ])
      return {
        status: MaxStatusContract.read(status).data,
        messages: MaxMessagesContract.read(messages).data,
      }
    },
    errorText,
    fallbackTextOnly,
  )
  const change = useAdminChanges()
  /** What has come of the last step, for the part of the screen where it was taken. */
  const outcome = shallowRef<{ of: Step; tone: Tone; text: string }>()

  const adminId = adminProfile.value!.id
  const text = keptText(`adminMaxPost:${adminId}`)
  const written = computed(() => text.value.trim())
  const isAgreed = ref(false)
  if (posts.at({ text: written.value }, adminId).isOpen)
    outcome.value = { of: 'post', tone: 'danger', text: t('max.unclear') }
  // It may have been on its way, and be out by now: "send the same text again" must not outlive the text.
  watch(
    text,
    left => {
      if (left || change.busy.value || outcome.value?.of !== 'post') return
      outcome.value = undefined
      void channel.load()
    },
    { flush: 'sync' },
  )

  /** One at a time; says what has come of it, and shows the channel as it is then. */
  async function act(of: Step, send: () => Promise<string>) {
    outcome.value = undefined
    let done = ''
    const isDone = await change.make({
      about: of,
      async send() {
        try {
          done = await send()
        } catch (failure) {
          // Whoever reads that it may have been done has to see whether it is. A dead line keeps nobody waiting for that.
          if (isUnclear(failure)) await Promise.race([channel.load(), pause(LOOK_MS)])
          throw failure
        }
      },
      failed: errorText,
      unclear: t(of === 'post' ? 'max.unclear' : 'max.error.generic'),
      tell: text => (outcome.value = { of, tone: 'danger', text }),
    })
    if (!isDone) return
    outcome.value = { of, tone: 'success', text: done }
    void channel.load()
  }

  const subscribe = () =>
    act('subscription', async () => {
      await adminRequest('/admin/max/subscription', { method: 'POST', body: {} })
      return t('max.subscribed')
    })

  /** What a message still needs before it can go out. */
  const missing = computed(() => {
    if (!written.value) return 'text'
    if (written.value.length > LONGEST_POST) return 'shorter'
    return isAgreed.value ? null : 'tick'
  })
  const post = () => !missing.value && act('post', () => send({ text: written.value }))

  async function send(body: { text: string }) {
    try {
      const done = await posts.send(body, adminId, async ({ key, isOpen, at }) => {
        await adminRequest('/admin/max/messages', { method: 'POST', body, key })
        // Then it may be the earlier one that is in the channel, and nothing new.
        return isOpen ? t('max.sentBefore', { time: shortDateAndTime(at) }) : t('max.sent')
      })
      isAgreed.value = false
      // Whoever has left the screen meanwhile and come back may be writing the next one.
      if (written.value === body.text) text.value = ''
      return done
    } catch (failure) {
      if (isUnclear(failure)) isAgreed.value = false
      throw failure
    }
  }

  return { channel, change, outcome, text, isAgreed, missing, subscribe, post }
}
export type MaxChannelState = ReturnType<typeof useMaxChannel>
