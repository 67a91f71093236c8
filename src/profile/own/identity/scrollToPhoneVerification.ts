import { nextTick } from 'vue'
import { prefersLessMotion } from '@/lib/prefersLessMotion'

export const PHONE_VERIFICATION_ID = 'telegram-phone-verification'

/** What is to be done for the number stands below the head of the profile, far from where people change it. */
export async function scrollToPhoneVerification() {
  // It may only just have come up.
  await nextTick()
  const place = document.getElementById(PHONE_VERIFICATION_ID)
  const { top, bottom } = place?.getBoundingClientRect() ?? { top: 0, bottom: 0 }
  if (top >= 0 && bottom <= window.innerHeight) return
  place?.scrollIntoView({ behavior: prefersLessMotion() ? 'instant' : 'smooth', block: 'center' })
}
