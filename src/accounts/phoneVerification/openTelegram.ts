import { devicePlatform, nativePlugin } from '@/lib/nativeShell'
import { pause } from '@/lib/pause'
import { phoneAnswer } from '@/lib/phoneAnswer'
import type { Run } from '@/lib/useLatest'
import { buildTelegramAppLink, type TelegramLink } from './telegramLink'

interface ExternalAppPlugin {
  openTelegram(bot: { botUsername: string; startParam: string }): Promise<{ opened?: boolean }>
}

const plugin = nativePlugin<ExternalAppPlugin>('ExternalApp')

/** By then a browser has handed the link over to the messenger, if that is installed. */
const PATIENCE_MS = 500

/** Leads to the bot: in the messenger's own application, else on the web. */
export async function openTelegram({ webLink, botUsername, startParam }: TelegramLink, run: Run) {
  const isInApp = await (devicePlatform() === 'android'
    ? opensOnPhone(botUsername, startParam)
    : opensFromTab(buildTelegramAppLink(botUsername, startParam), webLink, run))
  if (!isInApp && run.current) window.open(webLink, '_blank', 'noopener,noreferrer')
}

async function opensOnPhone(botUsername: string, startParam: string): Promise<boolean> {
  try {
    const { opened } = await phoneAnswer(() => plugin.openTelegram({ botUsername, startParam }))
    return opened === true
  } catch {
    return false
  }
}

async function opensFromTab(appLink: string, webLink: string, run: Run): Promise<boolean> {
  const tab = window.open(appLink, '_blank')
  await pause(PATIENCE_MS)
  if (!tab || tab.closed) return false
  // Nobody has taken the link, and the tab would stay white.
  if (run.current && isEmpty(tab)) {
    tab.opener = null
    tab.location.replace(webLink)
  }
  return true
}

function isEmpty(tab: Window): boolean {
  try {
    return tab.location.href === 'about:blank'
  } catch {
    // It shows a page of somebody else's.
    return false
  }
}
