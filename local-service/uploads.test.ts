import { expect, it } from 'vitest'
import { serviceForTest } from './testing'

it.each([
  ['video/mp4', undefined, 200, 'abcdef', null],
  ['video/mp4', 'bytes=0-', 206, 'abcdef', 'bytes 0-5/6'],
  ['video/mp4', 'bytes=2-3', 206, 'cd', 'bytes 2-3/6'],
  ['video/mp4', 'bytes=4-99', 206, 'ef', 'bytes 4-5/6'],
  ['video/mp4', 'bytes=-2', 206, 'ef', 'bytes 4-5/6'],
  ['video/mp4', 'bytes=6-', 416, '', 'bytes */6'],
  ['text/html', undefined, 200, 'abcdef', null],
])('sends of a file %s for the range %s', async (type, range, status, text, contentRange) => {
  const { state, origin } = await serviceForTest()
  state.uploads.set('file', { id: 'file', type, bytes: Buffer.from('abcdef') })

  const reply = await fetch(`${origin}/media/file`, { headers: range ? { Range: range } : {} })

  expect([reply.status, await reply.text()]).toEqual([status, text])
  const headers = [
    'content-range',
    'x-content-type-options',
    'content-security-policy',
    'content-disposition',
  ]
  const isDocument = type === 'text/html'
  expect(headers.map(name => reply.headers.get(name))).toEqual([
    contentRange,
    'nosniff',
    'sandbox allow-same-origin',
    isDocument ? 'attachment' : null,
  ])
})
