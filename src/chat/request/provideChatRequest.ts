import { computed, inject, provide, ref, watch, type InjectionKey, type Ref } from 'vue'
import { useNow } from '@/lib/useNow'
import { hasEndedWithoutHelp } from '@/requests/helpRequest'
import { isDriving } from '@/requests/steps/nextStep'
import { useResumedDrive } from '@/requests/steps/ownDrive'
import { useKnownUser } from '@/server/auth/useKnownUser'
import { helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useMarkAcceptancesRead } from '@/shell/notices/readAcceptances'
import chatTexts from '../chatTexts'
import type { Conversation } from '../conversation/conversation'
import type { Partner } from '../twoPeople/partner'
import { chatRequestTexts as t } from './chatRequestTexts'
import { buildRoadsideContext } from './roadsideContext'
import { useConfirmedChatActions } from './useConfirmedChatActions'
import { useRequestBoard } from './useRequestBoard'
import { useRequestRecord } from './useRequestRecord'
import { useSettingOut } from './useSettingOut'

/** The help request that a chat is about: where it stands, what each side can do, and whether the talk goes on. */
export function provideChatRequest(me: string, partner: Readonly<Ref<Partner | null>>) {
  const record = useRequestRecord()
  const { request } = record
  const user = useKnownUser()
  const now = useNow(30_000)

  const helper = computed(() => {
    const { value } = request
    if (value?.helper) return value.helper
    if (value?.user_id === me) return partner.value
    return value?.helper_id === me ? user.value : null
  })
  const context = computed(() =>
    buildRoadsideContext({
      request: request.value,
      helper: helper.value,
      viewerUserId: me,
      // A position that has just come is later than the last tick.
      nowMs: Math.max(now.value, Date.now()),
    }),
  )

  useMarkAcceptancesRead(() => (context.value.actions.canStartEnRoute ? [request.value!.id] : []))

  /** The service has told of the request, and not only the device, which may know an older state. */
  const isCertain = ref(false)
  const ownDrives = computed(() => {
    if (!request.value || !isCertain.value) return
    return context.value.role === 'helper' && isDriving(request.value) ? [request.value] : []
  })
  const { expectDrive } = useResumedDrive(ownDrives)
  /** Only a completion under people's eyes leads on to the thanks, and once, whoever tells of it first. */
  const isJustCompleted = ref<boolean>()
  const tellCompleted = () => void (isJustCompleted.value ??= true)
  const confirmedActions = useConfirmedChatActions(record, tellCompleted)
  const settingOut = useSettingOut(record, expectDrive)

  useSocketEvents({
    'helpRequest:completed': event => {
      if (helpRequestIdOf(event) === request.value?.id) tellCompleted()
    },
  })
  watch(
    () => isJustCompleted.value && context.value.actions.canRate && !confirmedActions.opened.value,
    isDue => {
      if (!isDue) return
      isJustCompleted.value = false
      confirmedActions.open('rate', request.value!)
    },
  )

  /** What follows is a new request, and no friendship. */
  const needsNewRequest = computed(
    () => context.value.role === 'owner' && hasEndedWithoutHelp({ status: context.value.status.code }),
  )
  const blocked: Conversation['blocked'] = computed(() => {
    const { code, terminal } = context.value.status
    if (terminal) {
      // Another sentence may follow, and a smile ends one by itself.
      const reason =
        code === 'cancelled' && request.value?.cancellation_reason?.replace(/[\p{L}\p{N}]$/u, '$&.')
      const text = [t(`closed.${code as 'completed'}`), reason].filter(Boolean).join(' ')
      return { title: chatTexts('closed'), text, isFinal: true }
    }
    if (confirmedActions.opened.value !== 'complete' || !confirmedActions.isSending.value) return null
    return { title: t('completing'), text: t('closed.completing') }
  })

  const board = useRequestBoard(request, context)
  const chatRequest = {
    ...record,
    ...board,
    isCertain,
    partner,
    context,
    confirmedActions,
    settingOut,
    blocked,
    needsNewRequest,
  }
  provide(KEY, chatRequest)
  return chatRequest
}

type ChatRequest = ReturnType<typeof provideChatRequest>
const KEY: InjectionKey<ChatRequest> = Symbol('request of the chat')

/** The help request of the chat that a component stands in. */
export const useChatRequest = (): ChatRequest => inject(KEY)!
