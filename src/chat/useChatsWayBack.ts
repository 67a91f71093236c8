import { useRouter } from 'vue-router'
import { stepBack } from '@/shell/back/appHistory'

/** Back to the list of chats: a step back for those who came from one. */
export function useChatsWayBack() {
  const router = useRouter()
  return () => {
    const before = String(router.options.history.state.back ?? '')
    if (/^\/(my-chats|messages)\b/.test(before)) stepBack()
    else void router.push('/my-chats')
  }
}
