import { describe, expect, it } from 'vitest'
import type { McpOAuthConfig } from '../contracts/mcpContracts'
import {
  buildMcpClientConfig,
  buildMcpWindowsSetup,
  connectionEndpoint,
  connectionFileBaseName,
} from './connectionFiles'

const secret = `kvmcp_0123456789_${'aB3_-'.repeat(8)}`
const endpoint = 'https://kivrel.example:8443/mcp'
const token = { name: 'Робот', scopes: ['errors:read', 'admin:read'], expires_at: '2026-12-31T21:00:00.000Z' }

describe('the command file', () => {
  const lines = buildMcpWindowsSetup(secret, token, endpoint).split('\r\n')

  it('keeps the secret for whoever runs it, after a warning', () => {
    expect(lines.slice(2, 8)).toEqual([
      'REM Kivrel MCP: Робот',
      'REM Права: errors:read, admin:read',
      'REM Действует до: 2026-12-31',
      `REM Адрес: ${endpoint}`,
      'REM ВНИМАНИЕ: файл содержит секретный токен. Не пересылайте его и удалите после запуска.',
      `setx KIVREL_MCP_TOKEN "${secret}" >nul`,
    ])
    expect(lines.slice(-2)).toEqual(['pause', ''])
  })

  it('runs nothing that stands in a name', () => {
    const name = 'Робот"\r\ndel *.* & echo %PATH% | more > a ^ b!'
    const remark = buildMcpWindowsSetup(secret, { ...token, name }, endpoint).split('\r\n')[2]
    expect(remark).toBe('REM Kivrel MCP: Робот del *.* echo PATH more a b')
  })
})

it('configures other agents in the form that they read', () => {
  expect(JSON.parse(buildMcpClientConfig(secret, endpoint))).toEqual({
    mcpServers: {
      kivrel: { type: 'http', url: endpoint, headers: { Authorization: `Bearer ${secret}` } },
    },
  })
})

it.each([
  ['a secret of another kind', 'kvmcp_0123456789_short', endpoint],
  ['a secret with more behind it', `${secret}" & del`, endpoint],
  ['an address without encryption', secret, 'http://kivrel.example/mcp'],
  ['an address with more behind it', secret, `${endpoint}?x=1`],
])('makes no file with %s', (_, secret, endpoint) => {
  expect(() => buildMcpClientConfig(secret, endpoint)).toThrow('Invalid MCP')
  expect(() => buildMcpWindowsSetup(secret, token, endpoint)).toThrow('Invalid MCP')
})

it('sends agents to the configured address where the panel itself runs without encryption', () => {
  const oauth = { oauth_enabled: true, resource: endpoint } as McpOAuthConfig
  expect(connectionEndpoint('http://localhost:4700/mcp', oauth)).toBe(endpoint)
  expect(connectionEndpoint('https://panel.example/mcp', oauth)).toBe('https://panel.example/mcp')
})

it.each([
  ['Сервер / база: резерв', 'Kivrel MCP — Сервер база резерв'],
  ['Сервер & del %PATH%', 'Kivrel MCP — Сервер del PATH'],
  ['. . .', 'Kivrel MCP — доступ'],
  ['Отчёт.. ', 'Kivrel MCP — Отчёт'],
  ['Отчёт\u202etxt.\u0085exe', 'Kivrel MCP — Отчёт txt. exe'],
  [`${'я'.repeat(79)}🚗`, `Kivrel MCP — ${'я'.repeat(79)}`],
])('calls the files of "%s" "%s"', (name, file) => expect(connectionFileBaseName(name)).toBe(file))
