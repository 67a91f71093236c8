import { useRouter } from 'vue-router'
import { goBack } from './back/goBack'

/** The way back to the screen before; those who came from outside the app are led to `home`. */
export function useWayBack(home = '/') {
  const router = useRouter()
  return {
    goBack: async () => void ((await goBack(router)) || (await router.replace(home))),
  }
}
