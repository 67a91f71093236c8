import IconNotifications from '~icons/ph/bell'
import IconCar from '~icons/ph/car-profile'
import IconAccount from '~icons/ph/gear'
import IconHelpers from '~icons/ph/handshake'
import IconEvents from '~icons/ph/map-pin'
import IconMoney from '~icons/ph/receipt'
import IconVerification from '~icons/ph/seal-check'
import IconDoings from '~icons/ph/siren'
import IconAssistant from '~icons/ph/sparkle'
import IconPeople from '~icons/ph/users'
import { computed } from 'vue'
import type { IncomingFriendRequests } from '@/friends/useIncomingFriendRequests'
import { pluralCategory } from '@/lib/texts'
import { formatRubles } from './finance/financeWords'
import t from './groupTexts'
import { useOwnSettings } from '@/accounts/ownSettings'
import type { OwnDoings } from './useOwnDoings'

const countOf = (what: 'requests' | 'helps', count: number) =>
  t(`${what}.${pluralCategory(count)}`, { count })

/** The parts of the profile in their order, each with what there is to know or to do in it. */
export function useProfileIndex({ figures }: OwnDoings, friendRequests: IncomingFriendRequests) {
  const settings = useOwnSettings()

  function doings() {
    const { myRequests, myHelps } = figures.value
    if (myRequests === undefined || myHelps === undefined) return
    return `${countOf('requests', myRequests)}, ${countOf('helps', myHelps)}`
  }
  function verification() {
    const { phone_verified, email_verified, license_verified } = settings.shown
    if (!phone_verified) return t('phoneLeft')
    if (!email_verified) return t('emailLeft')
    return t(license_verified ? 'verified' : 'licenceLeft')
  }
  function notifications() {
    const { notify_new_requests, notify_messages, allow_calls } = settings.shown
    // What was never chosen is on.
    const on = [notify_new_requests, notify_messages, allow_calls].filter(choice => choice !== false).length
    return t(on === 3 ? 'on' : on ? 'partlyOn' : 'off')
  }
  function people() {
    const count = friendRequests.entries.value.length
    return count ? t('wantToBeFriends', { requests: countOf('requests', count) }) : undefined
  }

  const named = (name: 'car' | 'money' | 'helpers' | 'settings' | 'people' | 'events') => ({
    id: `profile-${name}`,
    title: t(name),
    also: t(`${name}.also`),
  })

  return computed(() => {
    const { car_brand, car_model, total_earned } = settings.shown
    const car = [car_brand, car_model].filter(Boolean).join(' ')
    const earned = Number(total_earned) ? formatRubles(total_earned) : undefined
    return [
      { id: 'profile-doings', icon: IconDoings, title: t('doings'), note: doings() },
      { ...named('car'), icon: IconCar, note: car },
      {
        id: 'profile-verification',
        icon: IconVerification,
        title: t('verification'),
        note: verification(),
      },
      { ...named('money'), icon: IconMoney, note: earned },
      { ...named('helpers'), icon: IconHelpers },
      { ...named('settings'), icon: IconNotifications, note: notifications() },
      { ...named('people'), icon: IconPeople, note: people() },
      { ...named('events'), icon: IconEvents },
      { id: 'assistant', icon: IconAssistant, title: t('assistant') },
      { id: 'profile-account', icon: IconAccount, title: t('account') },
    ]
  })
}
