import { expect, it } from 'vitest'
import { assertAdminSaved, formOf, parseAdminAccounts, readAccountForm } from './adminAccount'
import { parseAuditRows } from './auditRows'

const vera = { id: 7, full_name: 'Вера', email: 'vera@kivrel.example', role: 'admin', last_login: null }

it('knows an account by its id, whether that comes as a number or as a text', () => {
  const read = (...admins: object[]) => parseAdminAccounts({ success: true, admins })
  expect(read(vera, { ...vera, id: '8', full_name: '' }).map(({ id }) => id)).toEqual(['7', '8'])
  expect(() => read(vera, { ...vera, id: '7' })).toThrow('ADMIN_ACCOUNTS_INVALID')
  expect(() => read({ ...vera, role: 'owner' })).toThrow('ADMIN_ACCOUNTS_INVALID')
})

it('takes an account for saved whatever the service says of it, but not when it says nothing', () => {
  for (const admin of [vera, { id: 7 }, 7, 'vera'])
    expect(() => assertAdminSaved({ success: true, admin })).not.toThrow()
  for (const reply of [{}, { admin: null }])
    expect(() => assertAdminSaved(reply)).toThrow('ADMIN_ACCOUNTS_INVALID')
})

const form = { ...formOf(), full_name: ' Вера ', email: ' Vera@Kivrel.example ', password: ' двенадцать ' }
const sent = { full_name: 'Вера', email: 'vera@kivrel.example', role: 'admin' }
it.each([
  ['a new account with its password as it was typed', form, true, { ...sent, password: ' двенадцать ' }],
  ['no password of an old one', form, false, sent],
  ['no short password', { ...form, password: 'короткий' }, true, ['password']],
  ['no empty form', formOf(), true, ['full_name', 'email', 'password']],
])('sends %s', (_, form, isNew, expected) => {
  const { body, wrong } = readAccountForm(form, isNew)
  expect(body ?? [...new Set(wrong)]).toEqual(expected)
})

it('shows what was done in short, without its secrets, and whether it has failed', () => {
  const details = {
    outcome: 'failure',
    password: 'Kivrel-2026',
    header: 'Bearer abcdefgh',
    text: 'я'.repeat(400),
    ...Object.fromEntries(Array.from({ length: 25 }, (_, index) => [`f${index}`, index])),
  }
  const entry = { action: 'x', actor_type: 'admin', details }
  const rows = parseAuditRows({ success: true, activity: [...Array(80)].map(() => entry) })
  expect(rows).toHaveLength(50)
  expect(rows[1]).toMatchObject({ id: 'audit-1', hasFailed: true })
  const shown = rows[0]!.details
  expect(shown).not.toMatch(/Kivrel-2026|abcdefgh/)
  expect(shown).toContain(`text: ${'я'.repeat(319)}…`)
  expect(shown.split(', ')).toHaveLength(20)
})
