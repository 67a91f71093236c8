import IconComplete from '~icons/ph/check-circle'
import IconDone from '~icons/ph/flag-checkered'
import IconMap from '~icons/ph/map-trifold'
import IconNavigator from '~icons/ph/navigation-arrow'
import IconStart from '~icons/ph/navigation-arrow-fill'
import IconPhone from '~icons/ph/phone'
import IconRate from '~icons/ph/star-fill'
import IconCancel from '~icons/ph/x-circle'
import { computed, type Component } from 'vue'
import { useRouter } from 'vue-router'
import requestTexts from '@/requests/requestTexts'
import { isDriving, isFarAway } from '@/requests/steps/nextStep'
import { setRequestToFollow } from '@/requests/steps/requestToFollow'
import { usePartnerCall } from '../twoPeople/usePartnerCall'
import { useChatRequest } from './provideChatRequest'
import t from './roadsideTexts'

interface Action {
  text: string
  /** Takes the help a step further. */
  isStep?: boolean
  /** It can be taken, but nobody expects it yet. */
  isEarly?: boolean
  /** For its button. */
  press: { id?: string; icon: Component; busy?: boolean; onClick?: () => void }
}

/** What the person can do with the request, in the order in which it is offered. */
export function useChatRequestActions() {
  const { request, context, confirmedActions, settingOut } = useChatRequest()
  const { call } = usePartnerCall()
  const { isStarting } = settingOut
  const router = useRouter()

  function openMap() {
    const { latitude: lat, longitude: lon } = context.value.location
    setRequestToFollow(request.value!.id, { lat: lat!, lon: lon! })
    void router.push({ name: 'map' })
  }

  /** A step that is confirmed in a dialog. */
  function confirmed(step: 'complete' | 'cancel' | 'workDone' | 'rate') {
    const busy = confirmedActions.opened.value === step && confirmedActions.isSending.value
    return { busy, onClick: () => confirmedActions.open(step, request.value!) }
  }

  const actions = computed(() => {
    const { actions: allowed, distanceKm, role, status } = context.value
    const { helper_marked_done, notified_helper_arrived, userHasRated } = request.value ?? {}
    const [done, complete] = [confirmed('workDone'), confirmed('complete')]
    const all: [isOffered: boolean, action: Action][] = [
      [allowed.canCall, { text: t('action.call'), press: { icon: IconPhone, onClick: () => call('audio') } }],
      [allowed.canOpenMap, { text: t('action.openMap'), press: { icon: IconMap, onClick: openMap } }],
      [
        allowed.canStartEnRoute,
        {
          isStep: true,
          text: t(isStarting.value ? 'action.startingEnRoute' : 'action.startEnRoute'),
          press: { icon: IconStart, busy: isStarting.value, onClick: settingOut.start },
        },
      ],
      [
        allowed.canOpenNavigator,
        {
          isStep: !!request.value && isDriving(request.value) && isFarAway(distanceKm),
          text: t('action.openNavigator'),
          press: { icon: IconNavigator, onClick: settingOut.openNavigator },
        },
      ],
      [
        allowed.canMarkDone,
        {
          isStep: true,
          text: t(done.busy ? 'action.markingDone' : 'action.markDone'),
          press: { id: 'chat-mark-work-done-action', icon: IconDone, ...done },
        },
      ],
      [
        allowed.canComplete,
        {
          isStep: true,
          isEarly: !helper_marked_done && !notified_helper_arrived,
          text: t(complete.busy ? 'action.completing' : 'action.complete'),
          press: { id: 'chat-complete-request-action', icon: IconComplete, ...complete },
        },
      ],
      [
        allowed.canComplete && !helper_marked_done,
        { text: requestTexts('cancel'), press: { icon: IconCancel, ...confirmed('cancel') } },
      ],
      [
        role !== 'participant' && status.code === 'completed' && userHasRated === false,
        { isStep: true, text: t('action.rate'), press: { icon: IconRate, ...confirmed('rate') } },
      ],
    ]
    return all.flatMap(([isOffered, action]) => (isOffered ? action : []))
  })
  /** The one that is lit. */
  const next = computed(() => actions.value.find(({ isStep }) => isStep))
  return { actions, next }
}
