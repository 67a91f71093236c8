import { listen } from './listen'

/**
 * The press that goes on now has done its work. It ends with a click, which would answer whatever lies under the finger
 * by then.
 */
export function swallowClick() {
  const stop = listen(
    window,
    'click',
    event => {
      // A key that presses a button has no count of clicks.
      if (!event.detail) return
      event.preventDefault()
      event.stopPropagation()
    },
    { capture: true },
  )
  listen(window, 'pointerdown', stop, { capture: true, once: true })
}
