import { nextTick, onBeforeUnmount } from 'vue'
import { focusHeading } from './dialogFocus'

/** What takes the place of a part takes over its focus: a page that has loaded, where its frame has waited for it. */
export const handFocusOn = (part: () => Element | null) =>
  onBeforeUnmount(async () => {
    if (!part()?.contains(document.activeElement)) return
    await nextTick()
    if (document.activeElement === document.body) focusHeading()
  })
