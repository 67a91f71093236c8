import { readonly, ref } from 'vue'
import { watchPageVisibility } from './watchPageVisibility'

/** The time, told anew every so often while the page is in sight: for what a screen says about the age of things. */
export function useNow(everyMs: number) {
  const now = ref(Date.now())
  const tell = () => void (now.value = Date.now())
  let timer: ReturnType<typeof setInterval>
  watchPageVisibility(inSight => {
    clearInterval(timer)
    if (!inSight) return
    tell()
    timer = setInterval(tell, everyMs)
  })
  return readonly(now)
}
