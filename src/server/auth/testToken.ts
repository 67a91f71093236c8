const part = (value: object) =>
  btoa(JSON.stringify(value)).replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '')

export const SIGN_IN_ID = '3f0c8a52-7d14-4c6e-9b1f-2a6d5e8c4b70'

/** An access or refresh token as the service gives it, with claims changed, or left out by `undefined`. */
export function testToken(claims: object = {}): string {
  const payload = { id: 'anna', sub: 'anna', sid: SIGN_IN_ID, exp: 4102444800, ...claims }
  return [part({ alg: 'HS256' }), part(payload), 'c2lnbmF0dXJl'].join('.')
}
