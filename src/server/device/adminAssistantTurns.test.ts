import 'fake-indexeddb/auto'
import { beforeEach, expect, it } from 'vitest'
import {
  listAdminAssistantTurns as list,
  mutateAdminAssistantTurn as mutate,
  sweepExpiredAdminAssistantTurns as sweep,
  type StoredAdminTurn,
} from './adminAssistantTurns'
import { clearAll, initDB } from './deviceDatabase'

const NOW = 1_000
const turn = (storageKey: string, more: object = {}): StoredAdminTurn => ({
  storageKey,
  ownerAdminId: '1',
  expiresAt: NOW + 1,
  ...more,
})
const keys = async (owner: string) => (await list(owner, NOW)).map(({ storageKey }) => storageKey)

beforeEach(clearAll)

it('gives administrators their own turns, and clears away what has expired for everybody', async () => {
  const database = await initDB()
  const kept = [turn('b'), turn('a'), turn('c', { ownerAdminId: '2' })]
  const expired = [NOW, NOW + 0.5, 'never', undefined].map((expiresAt, index) =>
    turn(`old ${index}`, { ownerAdminId: '2', expiresAt }),
  )
  for (const record of [...kept, ...expired]) await database.put('adminAssistantTurns', record)
  expect(await keys('1')).toEqual(['a', 'b'])
  expect(await database.count('adminAssistantTurns')).toBe(3)
  expect(await sweep(NOW + 1)).toEqual([])
  expect(await database.count('adminAssistantTurns')).toBe(0)
})

it('changes a turn by one hand at a time', async () => {
  const add = () => mutate('a', before => turn('a', { count: Number(before?.count ?? 0) + 1 }))
  expect(await Promise.all([add(), add()])).toMatchObject([{ count: 1 }, { count: 2 }])
})

it.each([
  [
    'is refused',
    () => {
      throw new Error('Refused')
    },
    'Refused',
  ],
  ['would stand under another key', () => turn('b'), 'Invalid journal transition'],
])('leaves a turn as it was when the change %s', async (_, decide, message) => {
  await mutate('a', () => turn('a'))
  await expect(mutate('a', decide)).rejects.toThrow(message)
  expect(await list('1', NOW)).toEqual([turn('a')])
})

it('takes no more than a hundred turns of one administrator, and still changes those', async () => {
  for (let number = 0; number < 100; number++) await mutate(`${number}`, () => turn(`${number}`))
  await expect(mutate('one more', () => turn('one more'))).rejects.toThrow('Admin assistant journal full')
  expect(await mutate('7', () => turn('7', { state: 'stored' }))).toMatchObject({ state: 'stored' })
  await mutate('of another', () => turn('of another', { ownerAdminId: '2' }))
})
