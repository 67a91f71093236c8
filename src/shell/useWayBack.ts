import { useRouter } from 'vue-router'
import { stepBack } from './back/appHistory'

/** The way back to the screen before; those who came from outside the app are led to `home`. */
export function useWayBack(home = '/') {
  const router = useRouter()

  function goBack() {
    if (router.options.history.state.back) stepBack()
    else void router.replace(home)
  }

  return { goBack }
}
