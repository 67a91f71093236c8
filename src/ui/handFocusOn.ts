import { nextTick, onBeforeUnmount } from 'vue'
import { focusHeading } from './dialogFocus'

/** What takes the place of a part takes over its focus: a page that has loaded, where its frame has waited for it. */
export const handFocusOn = (part: () => Element | null) =>
  onBeforeUnmount(async () => {
    const focused = document.activeElement
    if (!part()?.contains(focused)) return
    await nextTick()
    // A part whose screen is still coming in goes only when that stands.
    if ([focused, document.body].includes(document.activeElement)) focusHeading()
  })
