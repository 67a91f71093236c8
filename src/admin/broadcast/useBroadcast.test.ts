import { effectScope } from 'vue'
import { expect, it } from 'vitest'
import { storeAdminSession } from '../access/adminSession'
import { answer, stubService, testAdmin } from '../access/testAdmin'
import { useBroadcast } from './useBroadcast'

const nobody = { recipients: 0, delivered: 0, failed: 0, invalidTokens: 0 }

it.each([
  [{}, 'success', 'Подходящих устройств для этой аудитории не найдено.'],
  [{ recipients: 1200, delivered: 1200 }, 'success', /^Уведомление доставлено\. Устройств: 1\s200\.$/],
  [{ recipients: 3, delivered: 2, failed: 1 }, 'warning', 'Доставлено: 2. Не доставлено: 1.'],
  [{ recipients: 3, delivered: 2, not_attempted: 1 }, 'warning', /Не подтверждено: 1 — .* дубли/],
])('after %o clears the form and says what has become of it', async (counts, tone, text) => {
  const { admin, token } = testAdmin()
  storeAdminSession(token, admin, { verified: true })
  const reply = { success: true, target: 'all', sent_at: '2026-12-24T12:00:00Z', ...nobody, ...counts }
  stubService(answer(200, reply))
  const { form, notice, history, change, review } = effectScope().run(useBroadcast)!
  Object.assign(form, { title: 'Гололёд', body: 'Не торопитесь' })
  review()
  change.isTicked.value = true
  await change.make()

  expect(form.title).toBe('')
  expect(notice.value).toEqual({ tone, text: expect.stringMatching(text) })
  expect(history.value).toMatchObject([{ title: 'Гололёд', target: 'all' }])
})
