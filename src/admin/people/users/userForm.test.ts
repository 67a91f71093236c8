import { expect, it } from 'vitest'
import { testUser } from './testUsers'
import { formOf, readUserChanges, type UserForm } from './userForm'

const anna = testUser('anna', {
  full_name: 'Анна',
  phone: '+79000000001',
  rating: 4.666,
  car_brand: 'Kia',
  premium_status: 'gold',
  premium_status_expires: '2027-02-28T23:59:59.999Z',
})
const write = (fields: Partial<UserForm>) => readUserChanges(anna, { ...formOf(anna), ...fields })

it.each<[Partial<UserForm>, object]>([
  [{}, {}],
  [{ phone: '+1234567890' }, { phone: '+1234567890' }],
  [{ phone: '89000000002' }, { phone: '89000000002' }],
  [{ phone: '9000000002' }, { phone: '+79000000002' }],
  [{ phone: '' }, { phone: null }],
  [{ email: ' Anna@Example.ORG ' }, { email: 'anna@example.org' }],
  [
    { is_active: false, rating: 4.5 },
    { is_active: false, rating: 4.5 },
  ],
  [{ car_brand: '  ' }, { car_brand: null }],
  [{ premium_status: null }, { premium_status: null, premium_status_expires: null }],
  [{ premium_status: 'silver' }, { premium_status: 'silver', premium_status_expires: '2027-02-28' }],
  [{ premium_status_expires: '' }, { premium_status: 'gold', premium_status_expires: null }],
  [
    { premium_status_expires: '2024-02-29' },
    { premium_status: 'gold', premium_status_expires: '2024-02-29' },
  ],
])('sends of %o only what has changed', (fields, body) => {
  expect(write(fields)).toEqual({ body, wrong: [] })
})

it.each<[keyof UserForm, unknown[]]>([
  ['full_name', [' ', 'я'.repeat(256)]],
  ['email', ['', 'anna@kivrel', 'a b@kivrel.example']],
  ['phone', ['+7 900 000 00 01', '123456789', '1234567890123']],
  ['rating', ['', -0.1, 5.01, 4.555]],
  ['total_helps_given', ['', -1, 1.5]],
  ['car_number', ['я'.repeat(21)]],
  ['premium_status_expires', ['2025-02-29', '28.02.2027']],
])('names %s when it can’t be sent', (name, values) => {
  for (const value of values) expect(write({ [name]: value })).toEqual({ body: {}, wrong: [name] })
})
