import { effectScope } from 'vue'
import { expect, it } from 'vitest'
import { storeAdminSession } from '../access/adminSession'
import { answer, stubService, testSignInReply } from '../access/testAdmin'
import { MaxMessagesContract } from './maxContract'
import { useMaxChannel } from './useMaxChannel'

function openScreen() {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  const max = effectScope().run(useMaxChannel)!
  max.text.value = ' Гололёд '
  max.isAgreed.value = true
  return max
}

it.each([
  [409, 'MAX_NOT_CONFIGURED', 'MAX не настроен на сервере.'],
  [429, 'MAX_RATE_LIMITED', 'MAX ограничил частоту запросов. Повторите позже.'],
  [400, 'MAX_INPUT_INVALID', 'Проверьте текст сообщения: он пуст или слишком длинный.'],
  [403, 'FORBIDDEN', 'Нет доступа к каналам публикации.'],
  [400, 'toString', 'MAX не ответил. Проверьте состояние и повторите.'],
])('keeps a message that is refused with %i %s, and says why', async (status, error, text) => {
  stubService(answer(status, { success: false, error }))
  const max = openScreen()
  await max.post()
  expect(max.outcome.value).toEqual({ of: 'post', tone: 'danger', text })
  expect([max.text.value, max.isAgreed.value]).toEqual([' Гололёд ', true])
})

it('asks nobody to send a message again that has gone out after they had left the screen', async () => {
  let resolve!: (reply: Response) => void
  stubService(() => new Promise(done => (resolve = done)))
  const sending = openScreen().post()
  const { outcome } = effectScope().run(useMaxChannel)!
  expect(outcome.value?.text).toContain('отправьте тот же текст ещё раз')
  resolve(await answer(200, { success: true })())
  await sending
  expect(outcome.value).toBeUndefined()
})

it('has nothing to post that is blank or too long', () => {
  const max = openScreen()
  const missing = (text: string) => {
    max.text.value = text
    return max.missing.value
  }
  expect(['  \n', 'а'.repeat(4001), ` ${'а'.repeat(4000)} `].map(missing)).toEqual(['text', 'shorter', null])
})

it('reads what can be read of a message, and follows no address that could run something', () => {
  const time = '2026-12-24T12:00:00.000Z'
  const data = [
    { messageId: 1, text: null, timestamp: Date.parse(time), views: 0, url: 'javascript:alert(1)' },
    { messageId: 2, text: 'Туман', timestamp: 'soon', url: 'https://max.invalid/2' },
  ]
  expect(MaxMessagesContract.read({ success: true, data }).data).toEqual([
    { messageId: 1, text: null, timestamp: time, views: 0 },
    { messageId: 2, text: 'Туман', url: 'https://max.invalid/2' },
  ])
})
