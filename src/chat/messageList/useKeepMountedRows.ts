import { computed, shallowRef, type Ref } from 'vue'
import type { ListPosition } from './useListPosition'

/**
 * Rows that stay in the page when they are out of sight: one that has the focus, one that plays, so that a voice message
 * goes on while the person reads, one that was looked up, and those whose height has still to be told.
 */
export function useKeepMountedRows({ placeOf, flat }: Pick<ListPosition, 'placeOf' | 'flat'>) {
  const focused = shallowRef('')
  const playing = shallowRef('')
  const revealed = shallowRef('')
  const kept = computed(() =>
    [focused.value, playing.value, revealed.value, ...flat.value]
      .map(key => placeOf.value.get(key))
      .filter(place => place !== undefined),
  )
  const keep = (row: Ref<string>) => (event: Event) => {
    row.value = (event.target as Element).closest<HTMLElement>('[data-row]')?.dataset.row ?? ''
  }
  return { kept, playing, revealed, keepFocused: keep(focused), keepPlaying: keep(playing) }
}
