import { expect, it } from 'vitest'
import { translate } from '@/lib/texts'
import { apiErrorMessage, createHttpError } from './apiErrorMessage'
import { userFacingError } from './userFacingError'

const reply = (status: number, data: unknown = {}) => ({ response: { status, data }, request: {} })

it.each([
  ['the service’s own words', reply(409, { message: ' Уже принято ' }), 'Уже принято'],
  ['its reason, when the message is a page', reply(500, { message: '<html>', error: 'Сбой' }), 'Сбой'],
  [
    'the status, when all it says is a page',
    reply(500, { message: '<HTML>…</HTML>' }),
    'apiError.serverUnavailable',
  ],
  ['a size that no server on the way lets pass', reply(413, '<html>'), 'apiError.tooLarge'],
  ['no more than 200 characters', reply(400, { message: 'я'.repeat(201) }), 'я'.repeat(200)],
  ['the status before the fallback', reply(404), 'apiError.notFound'],
  ['the fallback for a status without a text', reply(422), 'Запасной текст'],
  ['the fallback for a refusal in a good reply', createHttpError(200, { success: false }), 'Запасной текст'],
  ['the status of a refusal', createHttpError(403), 'apiError.forbidden'],
  ['the fallback for a refusal without a status', createHttpError('x', '<html>'), 'Запасной текст'],
  ['the status of a direct call', { status: 429, payload: null }, 'apiError.rateLimited'],
  ['the missing connection', { code: 'ERR_NETWORK', request: {} }, 'apiError.network'],
  ['the missing connection for nothing at all', undefined, 'apiError.network'],
])('tells %s', (_, failure, textOrKey) =>
  expect(apiErrorMessage(failure, 'Запасной текст')).toBe(translate(textOrKey)),
)

it.each([
  [{ ...reply(400, { error: 'Нельзя' }), userMessage: 'Ошибка 400' }, 'Нельзя'],
  [{ ...reply(500, '<html>'), userMessage: 'Ошибка 500' }, 'Ошибка 500'],
  [new Error('Файл слишком большой'), 'Файл слишком большой'],
  [new Error('Network Error'), 'Запасной текст'],
  [null, 'Запасной текст'],
])('finds the words that are meant for people in %j', (failure, text) =>
  expect(userFacingError(failure, 'Запасной текст')).toBe(text),
)
