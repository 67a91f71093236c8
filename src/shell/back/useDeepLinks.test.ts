import { expect, it, vi } from 'vitest'
import { deepLinkTarget } from './useDeepLinks'

it.each([
  ['https://kivrel.example/chat/42?x=1#end', '/chat/42?x=1#end'],
  ['https://WWW.kivrel.example', '/'],
  ['kivrel://chat/42', '/chat/42'],
  ['kivrel:///friends', '/friends'],
  ['example.kivrel.store://map', '/map'],
  ['https://evil.example/chat/42', null],
  ['http://kivrel.example/chat/42', null],
  ['https://kivrel.example//evil.example', null],
  ['kivrel:////evil.example', null],
  ['file:///etc/passwd', null],
  ['javascript:alert(1)', null],
  ['/chat/42', null],
  [undefined, null],
])('takes %s for %s', (link, target) => expect(deepLinkTarget(link)).toBe(target))

it('reads its own links in browsers that see no host in them', () => {
  class OldURL extends URL {
    override host = ''
    override hostname = ''
    override pathname = this.href.replace(/^kivrel:/, '')
  }
  vi.stubGlobal('URL', OldURL)
  expect(deepLinkTarget('kivrel://chat/42')).toBe('/chat/42')
})
