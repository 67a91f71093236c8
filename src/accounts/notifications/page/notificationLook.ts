import IconAlert from '~icons/ph/siren'
import IconBell from '~icons/ph/bell'
import IconCar from '~icons/ph/car-profile'
import IconMessage from '~icons/ph/chat-circle-text'
import IconCheck from '~icons/ph/check'
import IconDone from '~icons/ph/confetti'
import IconMoney from '~icons/ph/currency-rub'
import IconGift from '~icons/ph/gift'
import IconPlace from '~icons/ph/map-pin'
import IconCall from '~icons/ph/phone'
import IconMissed from '~icons/ph/phone-x'
import IconStar from '~icons/ph/star'
import IconTrophy from '~icons/ph/trophy'
import IconSocial from '~icons/ph/users'
import IconVideo from '~icons/ph/video-camera'
import IconWarning from '~icons/ph/warning'
import IconOver from '~icons/ph/x'
import type { Component } from 'vue'

/** The family gives the colour: `--family-…` of the named values. */
type Look = readonly [family: string, icon: Component]

const LOOKS: [...Look, types: string][] = [
  ['message', IconMessage, 'new_message message direct'],
  ['message', IconVideo, 'call_video'],
  ['social', IconSocial, 'friend_request request_shared'],
  ['social', IconGift, 'referral_points premium_earned premium_redeemed'],
  ['success', IconCheck, 'friend_accepted friend_request_accepted friend_online help_request_accepted'],
  ['success', IconCheck, 'response_accepted helper_marked_done helper_arrived'],
  ['success', IconCar, 'helper_en_route'],
  ['success', IconPlace, 'helper_nearby'],
  ['success', IconDone, 'help_request_completed request_completed'],
  ['success', IconCall, 'incoming_call call_incoming'],
  ['alert', IconAlert, 'friend_quick_call friend_request_nearby help_request_new new_request'],
  ['alert', IconAlert, 'private private_request sos_alert'],
  ['alert', IconOver, 'response_rejected help_request_cancelled request_expired helper_noshow'],
  ['alert', IconMissed, 'call_missed'],
  ['rating', IconStar, 'help_request_response new_response noshow_penalty'],
  ['rating', IconStar, 'rating_received rating rating_request'],
  ['rating', IconTrophy, 'achievement_unlocked achievement_earned level_up'],
  ['rating', IconWarning, 'moderation_warning'],
  ['money', IconMoney, 'payment payment_confirmed payment_received payment_completed'],
]
const looks = new Map<string | undefined, Look>(
  LOOKS.flatMap(([family, icon, types]) => types.split(' ').map(type => [type, [family, icon]] as const)),
)

/** What a type of notification is about, in a colour and a picture. */
export function notificationLook(type: string | undefined) {
  const [family, icon] = looks.get(type) ?? ['neutral', IconBell]
  return { family, icon }
}
