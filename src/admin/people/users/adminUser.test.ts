import { expect, it } from 'vitest'
import { parseAdminUserList } from './adminUser'

const anna = {
  id: 'anna',
  full_name: 'Анна',
  email: 'Anna@Kivrel.Example',
  created_at: '2026-06-08T10:00:00Z',
  is_active: true,
  is_verified: false,
  rating: '4.5',
}
const premium = { bronze: 0, silver: 0, gold: 1, diamond: 0 }
const summary = { total: 1, active: 1, blocked: 0, premium }
const pagination = { total: 1, page: 1, limit: 50, pages: 1 }
const read = (changes: object) =>
  parseAdminUserList({ success: true, users: [anna], summary, pagination, ...changes })

it('shows people whatever they have typed, and lists that have become shorter than their page', () => {
  const odd = { ...anna, full_name: ' ', email: 'anna', phone: 'нет', car_brand: 'я'.repeat(999) }
  expect(read({ users: [odd] }).rows[0]).toMatchObject({ full_name: null, email: 'anna', phone: 'нет' })
  expect(read({}).rows[0]).toMatchObject({ email: 'anna@kivrel.example', rating: 4.5, phone: null })
  expect(read({ users: [], pagination: { ...pagination, page: 3 } })).toMatchObject({ rows: [], pages: 1 })
})

it.each<[string, object]>([
  ['somebody twice', { users: [anna, anna] }],
  ['a rating above 5', { users: [{ ...anna, rating: 5.01 }] }],
  ['an unknown state', { users: [{ ...anna, is_active: null }] }],
  ['more people than there are', { pagination: { ...pagination, total: 0, pages: 0 } }],
  ['pages that don’t fit', { pagination: { ...pagination, pages: 2 } }],
  ['active and blocked that don’t add up', { summary: { ...summary, blocked: 1 } }],
  ['more Premium than people', { summary: { ...summary, premium: { ...premium, silver: 1 } } }],
])('refuses %s', (_, changes) => expect(() => read(changes)).toThrow('ADMIN_USERS_INVALID'))
