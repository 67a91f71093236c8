import { beforeEach, expect, it, vi } from 'vitest'
import { settings } from '@/settings'
import { buildApiUrl, resolveApiBaseUrl, resolveMediaUrl } from './apiAddress'

function openAt(address: string) {
  const { hostname, host, protocol } = new URL(address)
  vi.stubGlobal('location', { hostname, protocol, origin: `${protocol}//${host}` })
}
beforeEach(() => vi.unstubAllGlobals())

it.each([
  ['https://localhost/map', `${settings.origin}/api/v1`],
  ['capacitor://localhost/', `${settings.origin}/api/v1`],
  ['http://localhost:5173/', 'http://localhost:5173/api/v1'],
  ['https://localhost:5173/', 'https://localhost:5173/api/v1'],
  ['https://kivrel.example/map', '/api/v1'],
])('a page at %s finds the service at %s', (address, base) => {
  openAt(address)
  expect(resolveApiBaseUrl()).toBe(base)
})

it.each([
  ['/api/v1/admin/users', '/api/v1/admin/users'],
  ['admin/users', '/api/v1/admin/users'],
  ['/api/v10/users', '/api/v1/api/v10/users'],
  ['/', '/api/v1'],
  ['HTTPS://media.example/1', 'HTTPS://media.example/1'],
])('the path %s becomes %s', (path, url) => {
  openAt('https://kivrel.example/')
  expect(buildApiUrl(path)).toBe(url)
})

it.each([
  ['media/1.jpg', 'https://kivrel.example/media/1.jpg'],
  ['/media/1.jpg', 'https://kivrel.example/media/1.jpg'],
  ['data:image/png;base64,AA', 'data:image/png;base64,AA'],
  [' ', null],
])('a picture at %s is shown from %s', (path, url) => {
  openAt('https://kivrel.example/map')
  expect(resolveMediaUrl(path)).toBe(url)
})
