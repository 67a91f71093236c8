import { isUnanswered } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import type { User } from '@/server/auth/user'

/** Perhaps only the reply was lost: the person's record tells whether a change was saved. If not, the failure stands. */
export async function rethrowUnlessSaved(failure: unknown, isSaved: (now: User) => boolean): Promise<User> {
  const now = isUnanswered(failure) && (await useAuthStore().refreshUser())
  if (!now || !isSaved(now)) throw failure
  return now
}
