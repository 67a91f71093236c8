import * as v from 'valibot'
import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import { storeAdminSession } from '../../access/adminSession'
import { answer, stubService, testSignInReply } from '../../access/testAdmin'
import { AdminArticle } from '../adminArticle'
import { useArticles } from '../useArticles'
import { usePublishing } from './usePublishing'

const { toasts, clearAll } = useToast()
const said = () => toasts.value.map(({ type, message }) => [type, message])
beforeEach(() => {
  clearAll()
  localStorage.clear()
  vi.spyOn(logger, 'warn').mockReturnValue()
})

const given = { id: 6, title: 'Мост', content: 'Открыт', status: 'draft' }
const article = v.parse(AdminArticle, given)

/** The screen, and a service that answers each change with the next of the given replies. */
async function open({ isMaxOn = true } = {}) {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  const replies: [status: number, reply: object][] = []
  const sent: { body: unknown; key: string | null }[] = []
  const service = stubService(answer(404))
  service.mockImplementation(async (url, { method, body, headers } = {}) => {
    const path = String(url).split('/api/v1')[1]!
    if (path === '/articles/connections')
      return answer(200, { success: true, connections: { max: { enabled: isMaxOn } } })()
    if (method === 'GET') return answer(200, { success: true, articles: [given], total: 1 })()
    sent.push({ body: body && JSON.parse(String(body)), key: new Headers(headers).get('Idempotency-Key') })
    return answer(...(replies.shift() ?? [200, { success: true, article: given }]))()
  })
  const screen = effectScope().run(() => {
    const list = useArticles()
    return { list, ...usePublishing(list) }
  })!
  await vi.waitFor(() => expect(screen.connections.state.value).toBe('ready'))
  return { ...screen, replies, sent }
}

it('asks only the channels that were meant', async () => {
  const { publish, republish, change, createAndPublish, sent } = await open({ isMaxOn: false })
  const nowhere = { publishToTelegram: false, publishToVK: false, forceTelegram: false, forceVK: false }
  publish(article)
  await change.make()
  republish(article, 'max')
  await change.make()
  const to = { publishToTelegram: true, publishToVK: false, publishToMax: true }
  await createAndPublish(async () => article, to)
  expect(sent.map(({ body }) => body)).toEqual([
    { ...nowhere, publishToTelegram: true, publishToVK: true },
    { ...nowhere, publishToMax: true, forceMax: true },
    { publishToTelegram: true, publishToVK: false },
  ])
})

it.each([
  [{ telegram: { success: true, state: 'sent' } }, 'success', 'Статья опубликована на сайте'],
  [
    { telegram: { success: false, state: 'retryable' }, vk: { success: true }, max: { success: false } },
    'warning',
    'Статья опубликована на сайте, но часть каналов вернула ошибку: Телеграм: Не доставлено. Ожидает повторной отправки; Мессенджер MAX: неизвестная ошибка',
  ],
  [
    { vk: { success: true, state: 'pending' } },
    'success',
    'Статья опубликована на сайте. ВКонтакте: Ожидает отправки',
  ],
])('says of a publication with %j: %s', async (publishResults, tone, text) => {
  const { publish, change, replies } = await open()
  replies.push([200, { success: true, article: given, publishResults }])
  publish(article)
  await change.make()
  expect(said()).toEqual([[tone, text]])
})

it.each([
  [403, 'Черновик создан, но публикацию подтвердить не удалось.'],
  [503, 'Результат отправки неизвестен. Проверьте канал'],
])('says of a new article whose publication ends with %i: %s', async (status, words) => {
  const { createAndPublish, replies } = await open()
  replies.push([status, {}])
  const to = { publishToTelegram: true, publishToVK: true, publishToMax: false }
  expect(await createAndPublish(async () => article, to)).toBe(true)
  expect(said()).toEqual([['warning', expect.stringContaining(words)]])
})

it('sends by force with one key from each dialog; the next one after a lost reply asks to look first', async () => {
  const { republish, change, replies, sent } = await open()
  replies.push([429, {}], [503, {}])
  republish(article, 'vk')
  await change.make()
  await change.make()
  change.close()

  republish(article, 'vk')
  expect(await change.make()).toBe(false)
  change.isTicked.value = true
  await change.make()
  const [first, ...others] = sent.map(({ key }) => key)
  expect(others).toEqual([first, expect.not.stringMatching(first!)])

  republish(article, 'vk')
  expect(change.asked.value!.tick).toBeUndefined()
})

it('never calls it done when the article is being deleted', async () => {
  const { publish, change, replies } = await open()
  replies.push([409, { error: 'ARTICLE_DELETION_PENDING' }])
  publish(article)
  await change.make()
  expect(change.error.value).toContain('Ничего не отправлено')
})

it.each([
  [200, { success: true, deleted: true, articleId: 6 }, null, ''],
  [404, { success: false }, null, ''],
  [
    200,
    {
      success: false,
      deleted: false,
      pendingDeletion: true,
      article: { ...given, status: 'archived', deletion_requested_at: '2026-12-24T12:00:00Z' },
    },
    'archived',
    'Статья скрыта. Удаление в соцсетях ещё не завершено; повторите удаление, чтобы продолжить.',
  ],
  [200, { success: true, deleted: false }, 'draft', 'Удаление статьи не подтверждено.'],
  [200, { success: true, articleId: 7 }, 'draft', 'Удаление статьи не подтверждено.'],
] as const)('after a deletion answered with %i %j has it as %s', async (code, reply, status, words) => {
  const { list, remove, change, replies } = await open()
  await vi.waitFor(() => expect(list.find(6)).toBeDefined())
  replies.push([code, reply])
  remove(article)
  await change.make()
  expect(list.find(6)?.status ?? null).toBe(status)
  expect(change.error.value).toContain(words)
  expect(Boolean(change.asked.value)).toBe(Boolean(words))
})
