import { beforeEach, expect, it, vi } from 'vitest'
import { settings } from '@/settings'
import { resolveRealtimeSocketUrl } from './socketAddress'

const shell = vi.hoisted(() => ({ isNativeShell: () => false }))
vi.mock('@/lib/nativeShell', () => shell)

beforeEach(() => void vi.unstubAllGlobals())

it.each([
  ['http://localhost:4600', '', 'ws://localhost:4600'],
  ['https://kivrel.example', '', 'wss://kivrel.example'],
  ['https://localhost', '', 'wss://service.example'],
  ['http://localhost:4600', 'https://live.example/', 'wss://live.example/'],
  ['https://kivrel.example', 'HTTP://live.example', 'ws://live.example'],
  ['https://kivrel.example', 'ws://live.example:81', 'ws://live.example:81'],
  ['http://localhost:4600', 'live.example:81', 'ws://live.example:81'],
  ['https://localhost', 'live.example', 'wss://live.example'],
])('from %s with the setting "%s" leads to %s', (page, socketUrl, address) => {
  vi.stubGlobal('location', new URL(page))
  vi.spyOn(settings, 'socketUrl', 'get').mockReturnValue(socketUrl)
  vi.spyOn(settings, 'origin', 'get').mockReturnValue('https://service.example')
  expect(resolveRealtimeSocketUrl()).toBe(address)
})
