import { useRouter } from 'vue-router'

/** The way back to the screen before; for those who came from outside the app it leads home. */
export function useWayBack() {
  const router = useRouter()
  const cameFromInside = () => Boolean(router.options.history.state.back)

  function goBack() {
    if (cameFromInside()) router.back()
    else void router.replace('/')
  }

  return { cameFromInside, goBack }
}
