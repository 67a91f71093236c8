import { expect, it, vi } from 'vitest'
import { logger } from '@/server/logger'
import t from './editorTexts'
import { runWithUsers, testUser } from './testUsers'
import { useUserEditor } from './useUserEditor'

const anna = testUser('anna', { full_name: 'Анна', phone: '+79000000001' })

function open(now: object, reply = {}) {
  const screen = runWithUsers(useUserEditor, [testUser('anna', { ...anna, ...now })], reply)
  const sent = () => {
    const changes = screen.service.mock.calls.filter(([, options]) => options?.method === 'PUT')
    return changes.map(([, options]) => JSON.parse(String(options!.body)) as unknown)
  }
  return { ...screen, sent }
}

it('changes a phone number and nothing else, whatever others have changed meanwhile', async () => {
  const phone = '+79000000002'
  const { edit, draft, save, sent } = open(
    { is_active: false },
    { user: { ...anna, phone, is_active: false } },
  )
  edit(anna)
  await save()
  expect([draft.value, sent()], 'nothing written').toEqual([null, []])
  edit(anna)
  draft.value!.form.phone = phone
  await save()
  expect([draft.value, sent()]).toEqual([null, [{ phone }]])
})

it('overwrites nobody’s change, but takes its own for no other', async () => {
  const { edit, draft, save, sent } = open({ phone: '+79000000003' }, { user: anna })
  edit(anna)
  draft.value!.form.phone = '+79000000002'
  await save()
  expect([draft.value!.mistake, draft.value!.form.phone]).toEqual([t('editor.stale'), '+79000000002'])
  expect(sent()).toEqual([])
  edit(anna)
  draft.value!.form.phone = '+79000000003'
  await save()
  expect(sent()).toEqual([{ phone: '+79000000003' }])
})

it.each([
  ['of somebody else', { id: 'olga', is_verified: true }],
  ['that nothing has changed', { is_verified: false }],
])('takes the word %s for no confirmation', async (_, user) => {
  vi.spyOn(logger, 'warn').mockReturnValue()
  const { verify, list } = open({}, { user: { ...anna, ...user } })
  expect(await verify(anna)).toBe(false)
  expect(list.find('anna')).not.toMatchObject({ is_verified: true })
})
