import { isNativeShell, nativePlugin } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'

interface BrowserPlugin {
  open(options: { url: string; windowName: string }): Promise<void>
}

/** Opens a page in the phone's browser: its application has no window for other pages. */
export const openOutside = (url: string) =>
  phoneAnswer(() => nativePlugin<BrowserPlugin>('Browser').open({ url, windowName: '_system' }))

/** For the click on a link that leads out of the application; a browser follows it by itself. */
export async function handleOutsideLinkClick(event: Event, url: string) {
  if (!isNativeShell()) return
  event.preventDefault()
  await openOutside(url)
}
