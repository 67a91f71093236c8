import { computed, nextTick, onBeforeUnmount, ref, type Ref } from 'vue'
import { listen } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { logger } from '@/server/logger'
import { focusElement, trapTabKey } from '@/ui/dialogFocus'
import { openOverlay } from '@/ui/overlayBack'
import { lockPageScroll } from '@/ui/pageScroll'

/**
 * Shows a part of the page over the whole screen. Where the browser can't, it covers the window: put the part at the
 * end of the page while `coversWindow`.
 */
export function useFullScreen(part: Readonly<Ref<HTMLElement | null>>) {
  const coversScreen = ref(false)
  const coversWindow = ref(false)
  const isChanging = ref(false)
  let cameFrom: Element | null = null
  /** Undoes what holds while the window is covered. */
  let releases: (() => void)[] = []

  listen(document, 'fullscreenchange', () => {
    coversScreen.value = Boolean(part.value) && document.fullscreenElement === part.value
  })

  async function coverScreen(): Promise<boolean> {
    if (isNativeShell() || !part.value?.requestFullscreen) return false
    try {
      await part.value.requestFullscreen({ navigationUI: 'hide' })
      return true
    } catch (error) {
      logger.warn('A film could not be shown over the whole screen:', error)
      return false
    }
  }

  async function coverWindow() {
    cameFrom = document.activeElement
    coversWindow.value = true
    releases = [openOverlay({ back: leave }).close, lockPageScroll()]
    await nextTick()
    focusElement(part.value)
  }
  function uncoverWindow() {
    coversWindow.value = false
    releases.forEach(release => release())
    releases = []
  }

  async function leave() {
    if (coversScreen.value) {
      return document.exitFullscreen().catch(error => logger.warn('A film stays over the screen:', error))
    }
    uncoverWindow()
    await nextTick()
    if (cameFrom?.isConnected) focusElement(cameFrom)
  }

  async function toggle() {
    if (isChanging.value) return
    isChanging.value = true
    if (coversScreen.value || coversWindow.value) await leave()
    else if (!(await coverScreen())) await coverWindow()
    isChanging.value = false
  }

  function answerKey(event: KeyboardEvent) {
    if (!coversWindow.value) return
    if (event.key !== 'Escape') return trapTabKey(event, part.value)
    event.preventDefault()
    event.stopPropagation()
    void leave()
  }

  onBeforeUnmount(uncoverWindow)

  return {
    isFull: computed(() => coversScreen.value || coversWindow.value),
    coversWindow,
    isChanging,
    toggle,
    answerKey,
  }
}
