import { effectScope } from 'vue'
import { expect, it, vi } from 'vitest'
import { storeAdminSession } from '../access/adminSession'
import { answer, stubService, testSignInReply } from '../access/testAdmin'
import { useBroadcast } from './useBroadcast'

const nobody = { recipients: 0, delivered: 0, failed: 0, invalidTokens: 0 }
const reply = { success: true, target: 'all', sent_at: '2026-12-24T12:00:00Z', ...nobody }

function openScreen() {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  return effectScope().run(useBroadcast)!
}
async function send({ form, change, review }: ReturnType<typeof useBroadcast>, title = 'Гололёд') {
  Object.assign(form, { title, body: 'Не торопитесь' })
  review()
  change.isTicked.value = true
  await change.make()
  change.close()
}

it.each([
  [{}, 'success', 'Подходящих устройств для этой аудитории не найдено.'],
  [{ recipients: 1200, delivered: 1200 }, 'success', /^Уведомление доставлено\. Устройств: 1\s200\.$/],
  [{ recipients: 3, delivered: 2, failed: 1 }, 'warning', 'Доставлено: 2. Не доставлено: 1.'],
  [{ recipients: 3, delivered: 2, not_attempted: 1 }, 'warning', /Не подтверждено: 1 — .* дубли/],
])('after %o clears the form and says what has become of it', async (counts, tone, text) => {
  stubService(answer(200, { ...reply, ...counts }))
  const screen = openScreen()
  await send(screen)
  const { form, notice, history } = screen

  expect(form.title).toBe('')
  expect(notice.value).toEqual({ tone, text: expect.stringMatching(text) })
  expect(history.value).toMatchObject([{ title: 'Гололёд', target: 'all' }])
})

it('sends the same with the same key until its outcome is known, even when the storage is full', async () => {
  const screen = openScreen()
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('full')
  })
  const keys = []
  for (const [status, unconfirmed] of [
    [429, 0],
    [503, 1],
    [429, 1],
    [200, 0],
    [200, 0],
  ] as const) {
    const fetch = stubService(answer(status, reply))
    await send(screen)
    keys.push(new Headers(fetch.mock.lastCall![1]!.headers).get('Idempotency-Key'))
    expect(screen.unconfirmed.value).toHaveLength(unconfirmed)
  }
  const [first, ...others] = keys
  expect(others).toEqual([first, first, first, expect.not.stringMatching(first!)])
})

it('shows what has gone out until somebody signs in anew, also after a look at another screen', async () => {
  stubService(answer(200, reply))
  await send(openScreen())
  expect(effectScope().run(useBroadcast)!.history.value).toMatchObject([{ title: 'Гололёд' }])
  expect(openScreen().history.value).toEqual([])
})

it('keeps what is written, and for whom, while somebody looks at another screen', () => {
  Object.assign(openScreen().form, { target: 'helpers', title: 'Гололёд' })
  expect(openScreen().form).toMatchObject({ target: 'helpers', title: 'Гололёд' })
})
