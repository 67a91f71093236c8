import { expect, it } from 'vitest'
import { buildForwardTargets, filterTargets } from './forwardTargets'

const chats = [
  { kind: 'city', chatId: 'kgd', title: ' Калининград ' },
  { kind: 'direct', chatId: 'c1', participantId: 'igor', title: 'Игорь', avatarUrl: '/igor.jpg' },
  { kind: 'global', chatId: 'all' },
  { kind: 'channel', chatId: 'news' },
  { kind: 'direct', chatId: ' ' },
]
const friends = [
  { id: 'igor', full_name: 'Игорь' },
  { id: 'olga', full_name: 'Ольга', avatar_url: '/olga.jpg' },
  { id: 'pavel' },
]
const keys = (given: Parameters<typeof buildForwardTargets>[0]) =>
  buildForwardTargets(given).map(({ key }) => key)

it('lists the chats, then the friends who have none', () => {
  const targets = buildForwardTargets({ chats, friends })
  expect(targets.map(({ key, label, subtitle }) => [key, label, subtitle])).toEqual([
    ['city:kgd', 'Калининград', 'Чат Kivrel'],
    ['direct:c1', 'Игорь', 'Личный чат'],
    ['global:all', 'Общий чат', 'Чат Kivrel'],
    ['friend:olga', 'Ольга', 'Создать личный чат'],
    ['friend:pavel', 'Пользователь', 'Создать личный чат'],
  ])
  expect(targets[3]).toMatchObject({ chatId: null, participantId: 'olga', avatarUrl: '/olga.jpg' })
})

it('leaves out where the message comes from', () => {
  const all = { chats, friends }
  expect(keys({ ...all, sourceChatId: ' c1 ' })).toEqual([
    'city:kgd',
    'global:all',
    'friend:olga',
    'friend:pavel',
  ])
  expect(keys({ ...all, sourceKind: 'city', sourceChatId: 'kgd', sourceParticipantId: 'olga' })).toEqual([
    'direct:c1',
    'global:all',
    'friend:olga',
    'friend:pavel',
  ])
  expect(keys({ friends, sourceParticipantId: 'igor' })).toEqual(['friend:olga', 'friend:pavel'])
})

it.each([
  ['  ', 3],
  ['КАЛИНИНГ', 1],
  ['город', 1],
  ['личный', 1],
  ['kivrel', 2],
  ['нет такого', 0],
])('finds for "%s": %i', (query, count) =>
  expect(filterTargets(buildForwardTargets({ chats }), query)).toHaveLength(count),
)
