import { computed, shallowRef, type Ref } from 'vue'

/**
 * Rows that stay in the page when they are out of sight: one that has the focus, one that plays, so that a voice message
 * goes on while the person reads, and one that was looked up.
 */
export function useKeptRows(placeOf: Readonly<Ref<Map<string, number>>>) {
  const focused = shallowRef('')
  const playing = shallowRef('')
  const revealed = shallowRef('')
  const kept = computed(() =>
    [focused, playing, revealed]
      .map(({ value }) => placeOf.value.get(value))
      .filter(place => place !== undefined),
  )
  const keep = (row: Ref<string>) => (event: Event) => {
    row.value = (event.target as Element).closest<HTMLElement>('[data-row]')?.dataset.row ?? ''
  }
  return { kept, playing, revealed, keepFocused: keep(focused), keepPlaying: keep(playing) }
}
