import { afterEach, expect, it, vi } from 'vitest'
import { settings } from '@/settings'
import { buildTelegramAppLink, readLifetimeSeconds, validateTelegramVerificationLink } from './telegramLink'

const { telegramHost } = settings
const startParam = 'a-'.repeat(21) + '_'
const webLink = `https://${telegramHost}/KivrelBot?start=${startParam}`
afterEach(() => void vi.unstubAllGlobals())

it.each([
  [webLink, 'KivrelBot'],
  [webLink.replace('KivrelBot', 'Road_Help_bot'), 'Road_Help_bot'],
  [webLink.replace('?', '/?'), 'KivrelBot'],
])('takes %s, a link to the bot that the service names', (link, botUsername) =>
  expect(validateTelegramVerificationLink(link, `@${botUsername.toLowerCase()}`)).toEqual({
    webLink: link,
    botUsername,
    startParam,
  }),
)

it.each([
  ['another host', webLink.replace(telegramHost, 'evil.example')],
  ['another bot', webLink.replace('KivrelBot', 'OtherBot')],
  ['an open line', webLink.replace('https', 'http')],
  ['a port', webLink.replace(telegramHost, `${telegramHost}:8443`)],
  ['somebody’s name in it', webLink.replace('//', '//anna@')],
  ['a longer path', webLink.replace('?', '/more?')],
  ['a second parameter', `${webLink}&next=1`],
  ['a fragment', `${webLink}#next`],
  ['a shorter code', webLink.slice(0, -1)],
  ['no address at all', 'KivrelBot'],
])('refuses %s', (_, other) => expect(validateTelegramVerificationLink(other, 'KivrelBot')).toBeNull())

it.each([
  ['X11; Linux', 'tg://resolve?domain=KivrelBot&start=x-1'],
  [
    'Linux; Android 15',
    'intent://resolve?domain=KivrelBot&start=x-1#Intent;scheme=tg;package=org.telegram.messenger;end',
  ],
])('opens the messenger as %s does it', (userAgent, link) => {
  vi.stubGlobal('navigator', { userAgent })
  expect(buildTelegramAppLink('KivrelBot', 'x-1')).toBe(link)
})

it.each([
  [61, 61],
  ['120.9', 120],
  [10, 30],
  [7200, 3600],
  [null, 30],
  [undefined, 900],
  ['soon', 900],
])('lets a link of %s seconds hold for %i', (expiresIn, seconds) =>
  expect(readLifetimeSeconds(expiresIn)).toBe(seconds),
)
