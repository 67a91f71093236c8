import { useRouter } from 'vue-router'

/** The way back to the screen before; those who came from outside the app are led to `home`. */
export function useWayBack(home = '/') {
  const router = useRouter()

  function goBack() {
    if (router.options.history.state.back) router.back()
    else void router.replace(home)
  }

  return { goBack }
}
