import { expect, it } from 'vitest'
import { settings } from '@/settings'
import { trustedFileUrl } from './trustedFileUrl'

const ours = (path: string) => location.origin + path

it.each([
  ['/media/1', ours('/media/1')],
  ['media/1', ours('/media/1')],
  [ours('/media/1'), ours('/media/1')],
  [`${settings.mediaOrigin}/1.jpg`, `${settings.mediaOrigin}/1.jpg`],
  // What would run or lead away becomes a path on our own service, where nothing is.
  ['javascript:alert(1)', ours('/javascript:alert(1)')],
  ['java\nscript:alert(1)', ours('/javascript:alert(1)')],
  ['//elsewhere.example/1.png', ours('//elsewhere.example/1.png')],
  ['/\\elsewhere.example/1.png', ours('//elsewhere.example/1.png')],
  // What the media of chats let pass isn't loaded here.
  ['https://elsewhere.example/1.png', null],
  ['https:elsewhere.example/1.png', null],
  [`https://localhost@elsewhere.example/1.png`, null],
  ['data:text/html,<script>alert(1)</script>', null],
  ['blob:https://elsewhere.example/1', null],
  [`blob:${ours('/1')}`, null],
  ['file:///etc/passwd', null],
  ['http://[', null],
])('%s leads to %s', (address, expected) => expect(trustedFileUrl(address)).toBe(expected))
