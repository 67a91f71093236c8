import { forgetPress, ignoreDoublePress } from '@/lib/ignoreDoublePress'
import { listen } from '@/lib/listen'

/** Time that a browser needs to hand over what was chosen after its own dialog has closed. */
const AFTER_FOCUS_MS = 500
/** Time that a slow phone needs to bring up its gallery. */
const OPENS_WITHIN_MS = 2500

interface Choice {
  accept: string
  multiple?: boolean
  /** Phones then open the camera at the back instead of the gallery. */
  fromCamera?: boolean
  /** For browsers that keep silent when a recording is given up: the choice ends when the page is back in front. */
  endsWithFocus?: boolean
}

/** Lets the person choose files; none when they change their mind. */
export function chooseFiles({
  accept,
  multiple = false,
  fromCamera,
  endsWithFocus,
}: Choice): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    accept,
    multiple,
    hidden: true,
  })
  if (fromCamera) input.setAttribute('capture', 'environment')
  // Outside the page some browsers forget the field before the choice is made.
  document.body.append(input)

  return new Promise<File[]>(resolve => {
    const settled = new AbortController()
    function settle() {
      settled.abort()
      input.remove()
      forgetPress()
      resolve([...(input.files ?? [])])
    }
    if (endsWithFocus) {
      const { signal } = settled
      let timer: ReturnType<typeof setTimeout>
      listen(window, 'focus', () => (timer = setTimeout(settle, AFTER_FOCUS_MS)), { signal })
      // The phone had only asked whether it may film.
      listen(window, 'blur', () => clearTimeout(timer), { signal })
    }
    listen(input, 'change', settle)
    listen(input, 'cancel', settle)
    // A second press would have the gallery come up once more, and what was chosen first would be gone.
    ignoreDoublePress(performance.now() + OPENS_WITHIN_MS)
    input.click()
  })
}
