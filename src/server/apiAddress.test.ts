import { beforeEach, expect, it, vi } from 'vitest'
import { settings } from '@/settings'
import { buildApiUrl, resolveApiBaseUrl, resolveMediaUrl } from './apiAddress'

function openAt(page: string, apiUrl = '') {
  vi.stubGlobal('location', new URL(page))
  vi.spyOn(settings, 'apiUrl', 'get').mockReturnValue(apiUrl)
}
beforeEach(() => openAt('https://kivrel.example/map'))

it.each([
  ['https://localhost/map', '', `${settings.origin}/api/v1`],
  ['capacitor://localhost/', '', `${settings.origin}/api/v1`],
  ['http://localhost:5173/', '', 'http://localhost:5173/api/v1'],
  ['https://localhost:5173/', '', 'https://localhost:5173/api/v1'],
  ['https://kivrel.example/map', '', '/api/v1'],
  ['https://localhost/map', 'https://api.example/api/v1', 'https://api.example/api/v1'],
])('a page at %s with the setting "%s" finds the service at %s', (page, apiUrl, base) => {
  openAt(page, apiUrl)
  expect(resolveApiBaseUrl()).toBe(base)
})

it.each([
  ['/api/v1/admin/users', '/api/v1/admin/users'],
  ['admin/users', '/api/v1/admin/users'],
  ['/api/v10/users', '/api/v1/api/v10/users'],
  ['/api/v1', '/api/v1'],
  ['HTTPS://media.example/1', 'HTTPS://media.example/1'],
])('the path %s becomes %s', (path, url) => {
  expect(buildApiUrl(path)).toBe(url)
})

it.each([
  ['media/1.jpg', '', 'https://kivrel.example/media/1.jpg'],
  ['/media/1.jpg', 'https://api.example/api/v1', 'https://api.example/media/1.jpg'],
  ['data:image/png;base64,AA', '', 'data:image/png;base64,AA'],
  ['HTTP://media.example/1.jpg', '', 'HTTP://media.example/1.jpg'],
  ['javascript:alert(1)', '', 'https://kivrel.example/javascript:alert(1)'],
  [' ', '', null],
])('a picture at %s with the setting "%s" is shown from %s', (path, apiUrl, url) => {
  openAt('https://kivrel.example/map', apiUrl)
  expect(resolveMediaUrl(path)).toBe(url)
})
