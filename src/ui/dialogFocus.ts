export const FOCUSABLE_SELECTOR = [
  'a[href]',
  'button:not([disabled])',
  'input:not([disabled])',
  'select:not([disabled])',
  'textarea:not([disabled])',
  'summary',
  'video[controls]',
  '[tabindex]:not([tabindex="-1"])',
].join()

export function isVisibleFocusable(element: Element): boolean {
  return (
    !(element as HTMLButtonElement).disabled &&
    element.getAttribute('aria-hidden') !== 'true' &&
    element.getClientRects().length > 0
  )
}

export function getFocusableElements(root: ParentNode | null | undefined): HTMLElement[] {
  if (!root) return []
  return [...root.querySelectorAll<HTMLElement>(FOCUSABLE_SELECTOR)].filter(isVisibleFocusable)
}

/** Focuses without scrolling; whether there was something to focus. */
export function focusElement(element: Element | null | undefined): boolean {
  if (!canTakeFocus(element)) return false
  element.focus({ preventScroll: true })
  return true
}

/**
 * Focuses the heading of the section, or else of what is shown, the last in sight: whoever doesn't see what has changed
 * hears its name, and goes on from there with the keyboard.
 */
export function focusHeading(section?: Element | null) {
  const inSight = (root: ParentNode, names: string) =>
    [...root.querySelectorAll<HTMLElement>(names)].filter(isVisibleFocusable)
  const own = section?.isConnected && inSight(section, 'h1, h2, h3')[0]
  const heading = own || inSight(document, 'h1').at(-1)
  if (heading) heading.tabIndex = -1
  focusElement(heading)
}

/** Keeps Tab and Shift+Tab inside the root; true when it moved the focus itself. */
export function trapTabKey(event: KeyboardEvent, root: HTMLElement | null | undefined): boolean {
  if (event.key !== 'Tab' || !root) return false
  const elements = getFocusableElements(root)
  const from = root.ownerDocument.activeElement
  // What has the focus may be a heading, which Tab itself leaves out.
  const ahead = event.shiftKey ? Node.DOCUMENT_POSITION_PRECEDING : Node.DOCUMENT_POSITION_FOLLOWING
  const isInside = from !== root && root.contains(from)
  if (isInside && elements.some(element => from!.compareDocumentPosition(element) & ahead)) return false
  event.preventDefault()
  focusElement(elements.at(event.shiftKey ? -1 : 0) ?? root)
  return true
}

interface DialogFocusOptions {
  getRoot: () => HTMLElement | null | undefined
  isActive: () => boolean
  dismiss: () => void
  /** Waits until the opened dialog is rendered. */
  nextTick?: () => Promise<unknown>
  getDocument?: () => Document | null | undefined
  /** What the focus belongs to, such as the account: when it has changed, the focus stays where it is. */
  getContext?: () => unknown
  isDisposed?: () => boolean
}

/** The focus of one dialog: into it when it opens, kept in it, and back to where it came from. */
export function createDialogFocus({
  getRoot,
  isActive,
  dismiss,
  nextTick = () => Promise.resolve(),
  getDocument = () => getRoot()?.ownerDocument ?? globalThis.document,
  getContext = () => null,
  isDisposed = () => false,
}: DialogFocusOptions) {
  let generation = 0
  let opener: HTMLElement | null = null
  let context: unknown = null
  let disposed = false

  const isOver = () => disposed || isDisposed()
  const focused = () => getDocument()?.activeElement ?? null

  function forget() {
    generation++
    opener = null
    context = null
  }

  return Object.freeze({
    /** Call it as soon as the dialog is to open; whether the dialog has taken the focus. */
    async opened(): Promise<boolean> {
      const mine = ++generation
      const before = focused()
      opener = canTakeFocus(before) && !isPage(before) ? before : null
      context = getContext()
      await nextTick()

      const root = getRoot()
      if (isOver() || mine !== generation || !isActive() || context !== getContext()) return false
      if (!root?.isConnected) return false
      const now = focused()
      const isElsewhere = now && !isPage(now) && now !== opener && !root.contains(now)
      return !isElsewhere && focusElement(root)
    },

    /** Call it while the dialog is still there; whether the focus has gone back. */
    closed(): boolean {
      const [target, openedIn] = [opener, context]
      forget()
      if (isOver() || openedIn !== getContext()) return false
      if (!getRoot()?.contains(focused())) return false
      return Boolean(target?.isConnected && isVisibleFocusable(target)) && focusElement(target)
    },

    /** Escape dismisses and goes no further, Tab stays inside; whether the key was used. */
    keydown(event: KeyboardEvent): boolean {
      const root = getRoot()
      if (isOver() || !isActive() || event.defaultPrevented) return false
      if (!root?.contains(event.target as Node | null)) return false
      if (event.key !== 'Escape') return trapTabKey(event, root)
      event.preventDefault()
      event.stopPropagation()
      dismiss()
      return true
    },

    dispose() {
      disposed = true
      forget()
    },
  })
}

/** Nothing has the focus when the page itself is said to have it. */
const isPage = (element: Element) => element === element.ownerDocument?.body

function canTakeFocus(element: Element | null | undefined): element is HTMLElement {
  return typeof (element as HTMLElement | null | undefined)?.focus === 'function'
}
