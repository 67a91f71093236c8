import { useRouter } from 'vue-router'

/** Back to the list of chats: a step back for those who came from one. */
export function useChatsWayBack() {
  const router = useRouter()
  return () => {
    const before = String(router.options.history.state.back ?? '')
    if (/^\/(my-chats|messages)\b/.test(before)) router.back()
    else void router.push('/my-chats')
  }
}
