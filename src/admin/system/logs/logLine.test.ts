import { expect, it } from 'vitest'
import { readLogLine } from './logLine'

const read = (raw: unknown) => readLogLine(raw, 1, { level: 'UNKNOWN', category: 'system' })
const plain = { id: 1, timestamp: null, level: 'UNKNOWN', category: 'system', source: 'system', data: '' }

it.each([
  ['a level with blanks', { level: 'warn ', message: '' }, { level: 'WARN', message: '' }],
  [
    'a line with only its file',
    { source: 'nginx.log', message: 'x' },
    { category: 'nginx.log', source: 'nginx.log', message: 'x' },
  ],
  ['a time that is none', { timestamp: 'yesterday', message: 'x' }, { message: 'x' }],
  ['data', { message: 'x', data: { free: 2 } }, { message: 'x', data: '{\n  "free": 2\n}' }],
  ['a line that is JSON itself', '{"level":"INFO","message":"x"}', { level: 'INFO', message: 'x' }],
  ['a line of plain text', 'Out of memory', { message: 'Out of memory' }],
  ['a number', 42, { message: '42' }],
  ['characters that turn the reading', { message: 'photo\u202egpj.exe' }, { message: 'photogpj.exe' }],
])('reads %s', (_, raw, line) => expect(read(raw)).toEqual({ ...plain, ...line }))

it('shows the beginning of what nobody could read to its end', () => {
  const { message, data } = read({ message: 'x'.repeat(1e6), data: { list: Array(1e5).fill('value') } })
  expect([message.length, data.length]).toEqual([20_001, 20_001])
})
