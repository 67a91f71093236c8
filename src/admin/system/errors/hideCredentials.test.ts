import { expect, it } from 'vitest'
import { hideCredentials } from './hideCredentials'

const jwt = `eyJhbGciOiJIUzI1NiJ9.${'eyJzdWIiOiIxIn0'.repeat(9)}.dozjgNryP4J3jVmNHl0w5N`

it.each([
  ['key -----BEGIN RSA PRIVATE KEY-----\nMIIE\n-----END RSA PRIVATE KEY----- end', 'key [REDACTED] end'],
  ['-----BEGIN PRIVATE KEY-----\nMIIE', '[REDACTED]'],
  ['Bearer abcdefgh', '[REDACTED]'],
  ['Bearer abcdefg', 'Bearer abcdefg'],
  [`sent ${jwt}, then`, 'sent [REDACTED], then'],
  ['sk-proj-abcdefgh', '[REDACTED]'],
  ['/map?token=a,b;c&zoom=3', '/map[REDACTED]&zoom=3'],
  ['Password : 1234 for Anna', '[REDACTED] for Anna'],
  ['{"password":"a, b","code":5}', '{"[REDACTED],"code":5}'],
  ['password: password: 1234', '[REDACTED]'],
  ['newPassword: 1234, user_password=a,b;c&zoom=3', 'new[REDACTED], user_[REDACTED]&zoom=3'],
  ['password="my long one" and Пароль: 1234', '[REDACTED] and [REDACTED]'],
  [String.raw`{"password":"a\"b c","code":5}`, '{"[REDACTED],"code":5}'],
  [String.raw`{\"password\":\"a\\\"b c\",\"code\":5}`, String.raw`{\"[REDACTED],\"code\":5}`],
  ['{"password":"","code":"5678"}', '{"password":"","code":"5678"}'],
  ['pass\u0000wo\u202er\u200bd: 1234', '[REDACTED]'],
  ['private_key: -----BEGIN RSA PRIVATE KEY-----\nMIIE', 'private_key: [REDACTED]'],
  ['Authorization: Basic YW5uYTox ok', '[REDACTED] ok'],
  ['Cookie: theme=dark; session=1f\nok', '[REDACTED]\nok'],
  ['tokens: 1234, password: 123', 'tokens: 1234, password: 123'],
  ['token=[REDACTED]', 'token=[REDACTED]'],
  ['secretKey: 1234, password_confirmation=5678', '[REDACTED], [REDACTED]'],
  ['https://anna:12@kivrel.example:80/map', 'https[REDACTED]kivrel.example:80/map'],
])('makes of %j %j', (text, shown) => expect(hideCredentials(text, 1000)).toBe(shown))

it('leaves no readable rest of a secret where a long text is cut', () => {
  expect(hideCredentials(`${jwt},`.repeat(4000), 2000)).toMatch(/^(\[REDACTED\],?)+$/)
  expect(hideCredentials(`${'a'.repeat(1990)} ${jwt}`, 2000)).toBe(`${'a'.repeat(1990)} [REDACTED`)
})

it.each(['-eyJaaaaaaaa', 'token ', 'token: Bearer ', '-----BEGIN ', '&token=abc', 'token:"', '://a:b', ' '])(
  'is done at once with a megabyte of %j',
  piece => {
    const text = `token${piece.repeat(1_000_000 / piece.length)}`
    const start = performance.now()
    hideCredentials(text, 5000)
    expect(performance.now() - start).toBeLessThan(500)
  },
)
