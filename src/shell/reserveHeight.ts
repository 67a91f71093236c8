import { watch, type Ref } from 'vue'

/**
 * For a part that lies at an edge of the window: as long as it is there, its height stands in this property of the page,
 * and the screens keep clear of it.
 */
export function reserveHeight(
  part: Readonly<Ref<HTMLElement | null>>,
  property: `--${string}`,
  changed?: (height: number) => void,
) {
  const { style } = document.documentElement
  let taken = 0
  function tell(height: number) {
    if (height === taken) return
    taken = height
    if (height) style.setProperty(property, `${height}px`)
    else style.removeProperty(property)
    changed?.(height)
  }
  watch(part, (element, _, onCleanup) => {
    if (!element) return
    const observer = new ResizeObserver(() => tell(element.offsetHeight))
    observer.observe(element)
    onCleanup(() => {
      observer.disconnect()
      tell(0)
    })
  })
}
