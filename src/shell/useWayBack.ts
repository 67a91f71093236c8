import { useRouter } from 'vue-router'

/** The way back to the screen before; those who came from outside the app are led to `home`. */
export function useWayBack(home = '/') {
  const router = useRouter()
  const cameFromInside = () => Boolean(router.options.history.state.back)

  function goBack() {
    if (cameFromInside()) router.back()
    else void router.replace(home)
  }

  return { cameFromInside, goBack }
}
