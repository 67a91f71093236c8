import { expect, it } from 'vitest'
import { readSettings } from './settings'

it('takes what is set and keeps the rest of a group', () => {
  const { origin, links, stunServers, mapStart, routingApiUrl, voiceRelay } = readSettings({
    VITE_ORIGIN: ' https://help.example/ ',
    VITE_LINKS: '{"max":"","telegram":"https://t.example/</script>"}',
    VITE_MAP_START: '54.71, 20.51',
    VITE_STUN_SERVERS: 'stun:a.example, stun:b.example',
    VITE_ROUTING_API_URL: '/planner/routes/',
    VITE_VOICE_RELAY: 'wss://voice.example/v1/realtime',
  })
  expect([origin, routingApiUrl, voiceRelay, links.max, links.telegram, stunServers]).toEqual([
    'https://help.example',
    '/planner/routes',
    'wss://voice.example',
    '',
    'https://t.example/%3C/script%3E',
    ['stun:a.example', 'stun:b.example'],
  ])
  expect(mapStart).toEqual({ lat: 54.71, lon: 20.51 })
  expect(links.googlePlay).toContain('https://')
  expect(readSettings({}).voiceRelay).toBe('')
})

it.each([
  [{ VITE_ORIGIN: 'help.example' }, 'VITE_ORIGIN must be an address that begins with https://'],
  [{ VITE_ORIGIN: 'localhost:4600' }, 'VITE_ORIGIN must be an address'],
  [{ VITE_ROUTING_API_URL: 'planner.example' }, 'VITE_ROUTING_API_URL must be an address'],
  [{ VITE_VOICE_RELAY: 'https://a.example' }, 'VITE_VOICE_RELAY must be an address that begins with wss://'],
  [{ VITE_MAP_START: '54.71;20.51' }, 'VITE_MAP_START must be a latitude and a longitude'],
  [{ VITE_MAP_START: '20.51,-254.71' }, 'VITE_MAP_START must be a latitude and a longitude'],
  [{ VITE_LINKS: '{"vk":"javascript:alert(1)"}' }, 'VITE_LINKS must be an address'],
  [{ VITE_LINKS: 'https://t.example' }, 'VITE_LINKS must be JSON'],
  [{ VITE_LINKS: '{"telegramm":"https://t.example"}' }, 'for any of: googlePlay, android'],
  [{ VITE_LINKS: '{"vk":12}' }, 'VITE_LINKS must be JSON with texts'],
])('refuses %o', (env, sentence) => expect(() => readSettings(env)).toThrow(sentence))
