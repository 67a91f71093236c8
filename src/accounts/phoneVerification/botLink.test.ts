import { expect, it } from 'vitest'
import { readBotLink } from './botLink'

const start = 'a-'.repeat(21) + '_'
const link = `https://telegram.invalid/KivrelBot?start=${start}`

it('takes a link to the bot that the service names', () => {
  expect(readBotLink(link, '@kivrelbot')).toEqual({ address: link, bot: 'KivrelBot' })
})

it.each([
  ['another host', link.replace('telegram', 'evil')],
  ['another bot', link.replace('KivrelBot', 'OtherBot')],
  ['an open line', link.replace('https', 'http')],
  ['a port', link.replace('.invalid', '.invalid:8443')],
  ['somebody’s name in it', link.replace('//', '//anna@')],
  ['a longer path', link.replace('?', '/more?')],
  ['a second parameter', `${link}&next=1`],
  ['a fragment', `${link}#next`],
  ['a shorter code', link.slice(0, -1)],
  ['no address at all', 'KivrelBot'],
])('refuses %s', (_, other) =>
  expect(() => readBotLink(other, 'KivrelBot')).toThrow('TELEGRAM_VERIFICATION_INVALID_RESPONSE'),
)
