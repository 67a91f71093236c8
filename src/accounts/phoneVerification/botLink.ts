import { codedError } from '@/lib/codedError'
import { parseUrl } from '@/lib/parseUrl'
import { settings } from '@/settings'

export interface BotLink {
  address: string
  bot: string
}

const LINK = /^https:\/\/([^/]+)\/(\w{5,32})\?start=[\w-]{43}$/

/** The link leads out of the application, so it must be one to our bot and nothing else. */
export function readBotLink(botLink: string, botUsername: string): BotLink {
  const address = parseUrl(botLink)?.href ?? ''
  const [, host, bot = ''] = LINK.exec(address) ?? []
  const isOurs =
    host === settings.telegramHost && bot.toLowerCase() === botUsername.replace('@', '').toLowerCase()
  if (!isOurs) throw codedError('TELEGRAM_VERIFICATION_INVALID_RESPONSE')
  return { address, bot }
}
