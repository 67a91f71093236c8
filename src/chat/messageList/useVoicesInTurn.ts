import { nextTick, type Ref } from 'vue'
import { pause } from '@/lib/pause'
import type { ListRow } from './listRows'

const BREATH_MS = 300

/**
 * Voice messages are heard one after the other, whatever is in sight. Call it for whatever ends in the list; `playing` is
 * the key of a row that stays in the page.
 */
export function useVoicesInTurn(rows: Readonly<Ref<readonly ListRow[]>>, playing: Ref<string>) {
  return async ({ target: ended, currentTarget }: Event) => {
    if (!(ended instanceof HTMLAudioElement)) return
    const list = currentTarget as HTMLElement
    const key = playing.value
    const place = rows.value.findIndex(row => row.key === key)
    const next = rows.value.slice(place + 1).find(row => row.message?.voice_url)
    if (!next) return

    await pause(BREATH_MS)
    // Meanwhile the person may have chosen something else.
    if (playing.value !== key || !ended.paused) return
    playing.value = next.key
    await nextTick()
    const voice = list.querySelector<HTMLAudioElement>(`[data-row="${CSS.escape(next.key)}"] audio`)
    // Some phones let nothing sound that nobody has pressed.
    voice?.play().catch(() => {})
  }
}
