import { expect, it, vi } from 'vitest'
import { logger } from '@/server/logger'
import t from '../editorTexts'
import { runWithUsers, testUser } from '../testUsers'
import { useUserActions } from './useUserActions'

it.each([
  ['of somebody else', { id: 'olga', is_active: false }],
  ['that they still have access', { id: 'anna', is_active: true }],
])('takes the word %s for no confirmation', async (_, user) => {
  vi.spyOn(logger, 'warn').mockReturnValue()
  const anna = testUser('anna')
  const { changeAccess, change, list } = runWithUsers(useUserActions, [anna], { user })
  changeAccess(anna)
  expect(await change.make()).toBe(false)
  expect(change.error.value).toBe(t('operation.unconfirmed'))
  expect(list.find('anna')).toMatchObject({ is_active: true })
})

it('asks only about another Premium, and shows what was given', async () => {
  const anna = testUser('anna', { premium_status: 'gold' })
  const given = { premium_status: null, premium_status_expires: null, premium_status_granted_at: null }
  const { changePremium, change, service } = runWithUsers(useUserActions, [anna], {
    user: { id: 'anna', ...given },
  })
  changePremium(anna, 'gold')
  expect(change.asked.value).toBeNull()
  changePremium(anna, null)
  expect(await change.make()).toBe(true)
  const put = service.mock.calls.find(([, options]) => options?.method === 'PUT')!
  expect(JSON.parse(String(put[1]!.body))).toEqual({ premium_status: null, premium_status_expires: null })
})

it.each([
  [{}, 'anna@kivrel.example'],
  [{ email: null, full_name: 'Анна' }, 'Анна'],
  [{ email: ' ' }, 'anna'],
])('never deletes anybody unasked, whatever is known of them: %o', (fields, text) => {
  const anna = testUser('anna', fields)
  const { remove, change } = runWithUsers(useUserActions, [anna])
  remove(anna)
  expect([change.asked.value!.typed!.text, change.isAgreed.value]).toEqual([text, false])
})
