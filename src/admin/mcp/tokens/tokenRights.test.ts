import { describe, expect, it } from 'vitest'
import { createTokenDraft, missingInDraft, readAddresses, scopesAfterToggle } from './tokenRights'

const offered = ['errors:read', 'admin:read', 'admin:write', 'superadmin:full']

it.each([
  [
    'adds a scope in the order of the catalogue',
    ['admin:read'],
    'errors:read',
    true,
    ['errors:read', 'admin:read'],
  ],
  ['takes one away', ['errors:read', 'admin:read'], 'errors:read', false, ['admin:read']],
  [
    'lets full access stand alone',
    ['errors:read', 'admin:read'],
    'superadmin:full',
    true,
    ['superadmin:full'],
  ],
  ['gives up full access for a single scope', ['superadmin:full'], 'admin:read', true, ['admin:read']],
])('%s', (_, chosen, scope, isTicked, now) => {
  expect(scopesAfterToggle(chosen, scope, isTicked, offered)).toEqual(now)
})

it('reads addresses however people part them, each once and in their order', () => {
  expect(readAddresses(' 10.0.0.7, 10.0.0.7;192.0.2.0/24\n2001:db8::1 ')).toEqual([
    '10.0.0.7',
    '192.0.2.0/24',
    '2001:db8::1',
  ])
})

describe('what a draft lacks', () => {
  const draft = { ...createTokenDraft(['admin:write'], 7), name: 'Робот' }
  const confirmed = { isConfirmed: true, password: 'secret', code: '123456' }
  const rules = { mostDays: 7, needsStepUp: true, mayKeepTerm: false }

  it.each([
    ['nothing', confirmed, {}, []],
    ['a name of three letters', { ...confirmed, name: ' ab ' }, {}, ['create.needName']],
    ['a term within the limit', { ...confirmed, days: 8 }, {}, ['create.needDays']],
    ['a term, when it is new', { ...confirmed, days: '' as const }, {}, ['create.needDays']],
    ['no term, when it has one', { ...confirmed, days: '' as const }, { mayKeepTerm: true }, []],
    [
      'everything, in the order of the form',
      { name: '', scopes: [], days: 1.5 },
      {},
      [
        'create.needName',
        'create.needScopes',
        'create.needDays',
        'create.needAck',
        'create.needPassword',
        'create.needCode',
      ],
    ],
    ['no password for harmless rights', {}, { needsStepUp: false }, []],
  ])('%s', (_, changes, others, missing) => {
    expect(missingInDraft({ ...draft, ...changes }, { ...rules, ...others })).toEqual(missing)
  })
})
