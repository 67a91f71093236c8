import { limit } from '@/lib/limit'
import { parseUrl } from '@/lib/parseUrl'
import { settings } from '@/settings'

/** Where the bot waits that confirms phone numbers. */
export interface TelegramLink {
  webLink: string
  botUsername: string
  startParam: string
}

const LINK = /^https:\/\/([^/]+)\/(\w{5,32})\/?\?start=([\w-]{43})$/

/** The link leads out of the application, so it must be one to our bot and nothing else. */
export function validateTelegramVerificationLink(botLink: string, declaredBot: string): TelegramLink | null {
  const webLink = parseUrl(botLink)?.href ?? ''
  const [, host, botUsername = '', startParam = ''] = LINK.exec(webLink) ?? []
  const isOurs =
    host === settings.telegramHost && botUsername.toLowerCase() === declaredBot.replace('@', '').toLowerCase()
  return isOurs ? { webLink, botUsername, startParam } : null
}

/** Opens the same bot in the messenger's own application. */
export function buildTelegramAppLink(botUsername: string, startParam: string): string {
  const bot = `resolve?domain=${encodeURIComponent(botUsername)}&start=${encodeURIComponent(startParam)}`
  return /android/i.test(navigator.userAgent)
    ? `intent://${bot}#Intent;scheme=tg;package=org.telegram.messenger;end`
    : `tg://${bot}`
}

export function readLifetimeSeconds(expiresIn: unknown): number {
  const seconds = Math.floor(Number(expiresIn))
  return Number.isFinite(seconds) ? limit(seconds, 30, 3600) : 900
}
