import { effectScope, nextTick, ref, shallowRef } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { useAdminChanges } from '../../frame/useAdminChanges'
import type { McpApproval, McpCatalog, McpOperation, McpToken } from '../contracts/mcpContracts'
import { useNewApproval } from './useNewApproval'

const inSeconds = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString()
const operation = (id: string, scope: string, confirmation_required = true) =>
  ({ id, scope, confirmation_required }) as McpOperation
const token = (id: string, scopes: string[], changes: Partial<McpToken> = {}) =>
  ({ id, scopes, expires_at: inSeconds(3600), revoked_at: null, ...changes }) as McpToken

const screen = effectScope()
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function open() {
  const tokens = ref([
    token('cleaner', ['critical:execute']),
    token('owner', ['superadmin:full']),
    token('reader', ['admin:read']),
    token('former', ['critical:execute'], { revoked_at: inSeconds(-60) }),
  ])
  const operations = [
    operation('users.delete', 'critical:execute'),
    operation('admins.create', 'security:manage'),
    operation('cache.clear', 'critical:execute', false),
  ]
  const catalog = { operations, approvalTtlSeconds: 120 } as McpCatalog
  const approval = shallowRef<McpApproval | null>(null)
  const { form, eligible, allowed } = screen.run(() =>
    useNewApproval(
      { change: useAdminChanges(), approval },
      () => catalog,
      () => tokens.value,
    ),
  )!
  const show = (seconds: number) => {
    approval.value = { token: 'secret', expiresAt: inSeconds(seconds) } as McpApproval
    return nextTick()
  }
  return { tokens, approval, form, eligible, allowed, show }
}
const ids = (records: readonly { id: string }[]) => records.map(({ id }) => id)

it('offers what needs an approval, to agents that could do harm', () => {
  const { form, eligible, allowed } = open()
  expect(ids(eligible.value)).toEqual(['cleaner', 'owner'])
  expect(allowed.value).toEqual([])
  form.value.token = 'cleaner'
  expect(ids(allowed.value)).toEqual(['users.delete'])
  form.value.token = 'owner'
  expect(ids(allowed.value)).toEqual(['users.delete', 'admins.create'])
})

it.each([
  ['at its end', 30, 30.25],
  ['soon after the time that any may last, whatever end it names', 600, 122],
])('takes an approval out of sight %s', async (_, ends, gone) => {
  const { approval, show } = open()
  await show(ends)
  vi.advanceTimersByTime(gone * 1000 - 1)
  expect(approval.value).not.toBeNull()
  vi.advanceTimersByTime(1)
  expect(approval.value).toBeNull()
})

it('shows no approval for another token than the chosen one, or for one that is revoked', async () => {
  const { tokens, approval, form, show } = open()
  form.value.token = 'cleaner'
  await nextTick()
  await show(60)
  form.value.token = 'owner'
  await nextTick()
  expect(approval.value).toBeNull()

  await show(60)
  tokens.value = tokens.value.filter(({ id }) => id !== 'owner')
  await nextTick()
  expect(approval.value).toBeNull()
})
