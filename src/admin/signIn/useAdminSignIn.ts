import { computed, reactive, ref, watch } from 'vue'
import { useRoute } from 'vue-router'
import { useAccountFormSubmission } from '@/accounts/useAccountFormSubmission'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { adminLandingPath, resolveAdminPath } from '../access/adminAccess'
import { adminProfile, invalidateAdminToken, storeAdminSession } from '../access/adminSession'
import { signInBody, type SecondFactor } from './signInBody'
import { AdminSignInContract } from './signInContract'
import { adminLoginErrorMessage, mistake, readSecondFactorRefusal } from './signInErrors'

/** Signs an administrator in, with a second factor once the service asks for it. */
export function useAdminSignIn() {
  const route = useRoute()
  const sending = useAccountFormSubmission(adminLoginErrorMessage)
  const given = reactive({ username: '', password: '', code: '' })
  const factor = ref<SecondFactor | null>(null)

  /** The screen that somebody was on or wanted to see, else where their role starts; null while nobody is signed in. */
  const goal = computed(() => {
    const { redirect } = route.query
    return resolveAdminPath(adminProfile.value, typeof redirect === 'string' ? redirect : '')
  })

  const signIn = () =>
    sending.submit(async signal => {
      const first = goal.value ? undefined : await begin(signal)
      return first || goal.value || undefined
    })
  // Another tab has signed in: this one goes on, too.
  watch(goal, now => now && signIn())

  /** Gives where to go first, if something is to be done there. When another tab was faster, its sign-in stays. */
  async function begin(signal: AbortSignal) {
    const body = signInBody(given, factor.value)
    try {
      const reply = AdminSignInContract.read(await apiService.adminLogin(body, { signal }))
      if (goal.value) return
      keep(reply)
      askFor(null)
      given.password = ''
      return reply.recoverySetupExpiresInSeconds && '/admin/mcp'
    } catch (failure) {
      if (isCancellationError(failure)) throw failure
      if (goal.value) return
      const wanted = readSecondFactorRefusal(failure)
      askFor(wanted && (factor.value ?? 'twoFactorCode'))
      throw wanted ?? failure
    }
  }

  function askFor(next: SecondFactor | null) {
    factor.value = next
    given.code = ''
    sending.forget()
  }
  // Another account may have another second factor. A password manager that fills in the same again changes nothing.
  watch([() => given.username, () => given.password], () => factor.value && askFor(null))

  return { ...sending, given, factor, askFor, signIn }
}

function keep({ token, admin }: ReturnType<typeof AdminSignInContract.read>) {
  if (!storeAdminSession(token, admin, { verified: true })) throw mistake('sessionUnavailable')
  if (adminLandingPath(admin)) return
  invalidateAdminToken(token)
  throw mistake('invalidAccess')
}
