import type { McpOAuthConfig, McpToken } from '../contracts/mcpContracts'

/* What an agent connects with. Secret and address have to look like what they are: nothing else gets into a file that is run. */

const SECRET = /^kvmcp_[\da-f]{10}_[\w-]{20,128}$/
const ENDPOINT = /^https:\/\/[\da-z.-]+(:\d{1,5})?\/mcp$/i

function check(secret: string, endpoint: string) {
  if (!SECRET.test(secret)) throw new TypeError('Invalid MCP token for the connection file')
  if (!ENDPOINT.test(endpoint)) throw new TypeError('Invalid MCP endpoint for the connection file')
}

/** Where the agent is sent: a panel that runs without encryption has no address fit for a secret. */
export const connectionEndpoint = (own: string, oauth: McpOAuthConfig) =>
  own.startsWith('https:') || !oauth.oauth_enabled ? own : oauth.resource

const json = (value: object) => JSON.stringify(value, null, 2)

/** The configuration that most agents read. */
export function buildMcpClientConfig(secret: string, endpoint: string): string {
  check(secret, endpoint)
  const headers = { Authorization: `Bearer ${secret}` }
  return `${json({ mcpServers: { kivrel: { type: 'http', url: endpoint, headers } } })}\n`
}

/** Also without what can't be seen, such as a sign that turns the ending of a file's name around. */
const clean = (text: string, signs: RegExp) =>
  text.replace(/\p{C}/gu, ' ').replace(signs, ' ').replace(/\s+/g, ' ').trim()

/** Nothing in a remark may be read as a command. */
const remark = (text: string) => clean(text, /[%^&|<>!"]+/g).slice(0, 300)

/** A script that stores the secret for the Windows user who runs it. */
export function buildMcpWindowsSetup(
  secret: string,
  { name, scopes, expires_at }: Pick<McpToken, 'name' | 'scopes' | 'expires_at'>,
  endpoint: string,
): string {
  check(secret, endpoint)
  const lines = [
    '@echo off',
    'chcp 65001 >nul',
    `REM Kivrel MCP: ${remark(name)}`,
    `REM Права: ${remark(scopes.join(', '))}`,
    `REM Действует до: ${expires_at.slice(0, 10)}`,
    `REM Адрес: ${endpoint}`,
    'REM ВНИМАНИЕ: файл содержит секретный токен. Не пересылайте его и удалите после запуска.',
    `setx KIVREL_MCP_TOKEN "${secret}" >nul`,
    'if errorlevel 1 (',
    '  echo Не удалось сохранить токен Kivrel MCP.',
    ') else (',
    '  echo Готово: токен Kivrel MCP сохранён для этого пользователя Windows.',
    '  echo Полностью закройте и снова откройте Claude Code.',
    ')',
    'pause',
  ]
  return lines.map(line => `${line}\r\n`).join('')
}

/**
 * The name of a token's files, without the extension. Windows puts it into the command that runs the file, so
 * characters with a meaning there are removed.
 */
export function connectionFileBaseName(name: string): string {
  const fit = clean(name.slice(0, 80), /[<>:/\\|?*"%^&!]+/g).replace(/[. ]+$/, '')
  return `Kivrel MCP — ${fit || 'доступ'}`
}

/** What agents need to sign in by OAuth. */
export const oauthSettingsJson = (
  secret: string,
  clientId: string,
  { resource, token_endpoint }: Extract<McpOAuthConfig, { oauth_enabled: true }>,
): string =>
  json({
    mcp_url: resource,
    token_endpoint,
    grant_type: 'client_credentials',
    client_id: clientId,
    client_secret: secret,
    resource,
  })
