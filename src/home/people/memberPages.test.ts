import { expect, it } from 'vitest'
import { addPage, hasReachedServiceLimit, noMembers } from './memberPages'

const person = (id: number, full_name = 'Игорь') => ({
  id: String(id),
  full_name,
  avatar_url: null,
  rating: null,
  is_online: false,
})
const page = (from: number, length = 100) => Array.from({ length }, (_, at) => person(from + at))

it('keeps the place of somebody who comes again, with what is new of them', () => {
  const members = addPage(addPage(noMembers, page(0)), [person(99, 'Пётр'), person(100)])
  expect(members.people).toHaveLength(101)
  expect(members.people[99]!.full_name).toBe('Пётр')
  expect(members.nextOffset).toBe(102)
})

it.each([
  ['a full page', 0, 100, { hasMore: true, isCut: false }],
  ['a page that is not full', 0, 99, { hasMore: false, isCut: false }],
  ['the last but one that may be asked for', 9900, 100, { hasMore: true, isCut: false }],
  ['the last that may be asked for', 10_000, 100, { hasMore: false, isCut: true }],
])('after %s', (_, nextOffset, length, { hasMore, isCut }) => {
  const members = addPage({ ...noMembers, nextOffset }, page(0, length))
  expect([members.hasMore, hasReachedServiceLimit(members)]).toEqual([hasMore, isCut])
})
