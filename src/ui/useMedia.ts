import { readonly, ref } from 'vue'
import { listen } from '@/lib/listen'

/** Whether a media query matches now. For what changes its content; looks alone change in the styles. */
export function useMedia(query: string) {
  const media = window.matchMedia?.(query)
  const matches = ref(Boolean(media?.matches))
  if (media) listen(media, 'change', event => (matches.value = event.matches))
  return readonly(matches)
}
