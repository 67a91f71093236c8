import { useRouter } from 'vue-router'
import { goToPreviousScreen } from './back/goToPreviousScreen'

/** The way back to the screen before; those who came from outside the app are led to `home`. */
export function useGoBack(home = '/') {
  const router = useRouter()
  return {
    goBack: async () => void ((await goToPreviousScreen(router)) || (await router.replace(home))),
  }
}
