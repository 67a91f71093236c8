import { watch, type Ref } from 'vue'

/**
 * For a part that lies at an edge of the window: as long as it is there, its height or width stands in this property of
 * the page, and the screens keep clear of it.
 */
export function reserveRoom(
  part: Readonly<Ref<HTMLElement | null>>,
  side: 'offsetHeight' | 'offsetWidth',
  property: `--${string}`,
  changed?: (room: number) => void,
) {
  const { style } = document.documentElement
  let taken = 0
  function tell(room: number) {
    if (room === taken) return
    taken = room
    if (room) style.setProperty(property, `${room}px`)
    else style.removeProperty(property)
    changed?.(room)
  }
  watch(part, (element, _, onCleanup) => {
    if (!element) return
    const observer = new ResizeObserver(() => tell(element[side]))
    observer.observe(element)
    onCleanup(() => {
      observer.disconnect()
      tell(0)
    })
  })
}
