import { onScopeDispose, ref } from 'vue'
import { haptics } from '@/phone/haptics'
import { showLocalNotification } from '@/shell/notices/showLocalNotification'
import t from './navigatorTexts'

const SHOWN_MS = 5000

/** Tells somebody that they are there. Without a word from them the navigation ends by itself. */
export function useArrivalNotice(finish: () => void) {
  const isOpen = ref(false)
  let timer: ReturnType<typeof setTimeout>

  function end() {
    clearTimeout(timer)
    isOpen.value = false
  }
  function announce(name: string) {
    end()
    isOpen.value = true
    timer = setTimeout(finish, SHOWN_MS)
    void showLocalNotification(t('arrivedNotice'), { body: name, url: '/map' })
    void haptics.vibratePattern([100, 50, 100, 50, 200])
  }
  onScopeDispose(end)
  return { isOpen, announce, end }
}
