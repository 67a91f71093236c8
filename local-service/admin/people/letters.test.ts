import { expect, it } from 'vitest'
import { idOf } from '../../demo'
import { serviceForTest } from '../../testing'

const letter = { subject: 'Гололёд', message: 'Не торопитесь.' }

it.each([
  ['everybody with access', 'all', [], { success: 4, failed: 1 }],
  ['some', 'selected', [idOf('anna'), idOf('pavel')], { success: 1, failed: 1 }],
  ['one', 'single', [idOf('igor')], { success: 1, failed: 0 }],
])('writes to %s, and names those whom it can’t reach', async (_, recipients, userIds, counts) => {
  const { administrate, state } = await serviceForTest()
  const ask = await administrate('nina')
  await ask('PUT', `/admin/users/${idOf('olga')}/status`, { is_active: false })
  const { body } = await ask('POST', '/admin/users/email/send', { ...letter, recipients, userIds })
  expect(body.results).toMatchObject(counts)
  expect(body.results.errors).toHaveLength(counts.failed)
  expect(state.mails.map(({ subject }) => subject)).toEqual(Array(counts.success).fill('Гололёд'))
})
