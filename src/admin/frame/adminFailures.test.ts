import { expect, it } from 'vitest'
import { codedError } from '@/lib/codedError'
import { interfaceLocale } from '@/lib/texts'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { adminFailureText, defineErrorKeys } from './adminFailures'

it.each([
  ['ru', 403, 'Неверный пароль', 'Неверный пароль'],
  ['en', 403, 'Неверный пароль', 'Not turned off'],
  ['en', 403, 'Wrong password', 'Wrong password'],
  ['en', 429, 'Слишком много попыток', 'Too many attempts. Please try again later'],
] as const)('says in %s of status %s "%s": %s', (locale, status, message, text) => {
  interfaceLocale.value = locale
  expect(adminFailureText(createHttpError(status, { message }), 'Not turned off')).toBe(text)
})

it.each([
  ['what the screen has a word of its own for', createHttpError(409), 'conflict'],
  ['another refusal', createHttpError(404), 'generic'],
  ['a service that broke down', createHttpError(502), 'server'],
  ['a reply that says no without a reason', createHttpError(200, { success: false }), 'invalidResponse'],
  ['a page of somebody else’s', codedError('ADMIN_REPLY_UNREADABLE'), 'invalidResponse'],
  ['a lost connection', codedError('ERR_NETWORK'), 'network'],
])('has words for %s', (_, failure, words) =>
  expect(defineErrorKeys({ 409: 'conflict' })(failure)).toBe(`error.${words}`),
)
