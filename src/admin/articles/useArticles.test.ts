import * as v from 'valibot'
import { effectScope } from 'vue'
import { expect, it, vi } from 'vitest'
import { storeAdminSession } from '../access/adminSession'
import { answer, stubService, testSignInReply } from '../access/testAdmin'
import { AdminArticle } from './adminArticle'
import { useArticles } from './useArticles'

const article = (id: number, status = 'draft') => v.parse(AdminArticle, { id, title: `Статья ${id}`, status })
const page = (total: unknown, ...ids: number[]) =>
  answer(200, { success: true, total, articles: ids.map(id => article(id)) })

async function open(first: ReturnType<typeof page>) {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  const service = stubService(first)
  const list = effectScope().run(useArticles)!
  await vi.waitFor(() => expect(list.state.value).toBe('ready'))
  return {
    ...list,
    service,
    asked: () => String(service.mock.lastCall![0]).split('?')[1],
    ids: () => list.shown.value!.rows.map(({ id }) => id),
  }
}

it('grows by pages, and shows no article twice', async () => {
  const { service, asked, ids, shown, loadMore } = await open(page(5, 5, 4, 3))
  service.mockImplementation(page(5, 3, 2, 1))
  await loadMore()
  expect([asked(), ids()]).toEqual(['limit=100&offset=3', [5, 4, 3, 2, 1]])
  service.mockImplementation(page(-1, 1))
  await loadMore()
  expect(shown.value!.total).toBe(5)
})

it('begins anew with as many articles as before, unless others are wanted', async () => {
  const { service, asked, ids, status, load, loadMore } = await open(page(4, 4, 3))
  service.mockImplementation(page(4, 2, 1))
  await loadMore()
  service.mockImplementationOnce(page(5, 5, 4)).mockImplementationOnce(page(5, 3, 2))
  await load()
  expect([asked(), ids()]).toEqual(['limit=100&offset=2', [5, 4, 3, 2]])
  service.mockImplementation(page(2, 4, 2))
  status.value = 'draft'
  await vi.waitFor(() => expect(ids()).toEqual([4, 2]))
  expect(service).toHaveBeenCalledTimes(5)
})

it('counts only what still fits the filter, so that the next page leaves nothing out', async () => {
  const { service, asked, ids, shown, status, put, loadMore } = await open(page(9, 1))
  service.mockImplementation(page(6, 6, 5, 4))
  status.value = 'draft'
  await vi.waitFor(() => expect(ids()).toEqual([6, 5, 4]))
  put(5, article(5, 'published'))
  put(4, null)
  put(7, article(7))
  expect([ids(), shown.value!.total]).toEqual([[7, 6, 5], 5])
  await loadMore()
  expect(asked()).toBe('limit=100&offset=2&status=draft')
})

it('adds no drafts to a list of all, when those could not be loaded before', async () => {
  const { service, ids, state, status, loadMore } = await open(page(5, 3, 2))
  service.mockImplementation(answer(403))
  status.value = 'draft'
  await vi.waitFor(() => expect(state.value).toBe('error'))
  service.mockImplementation(page(1, 2))
  await loadMore()
  expect(ids()).toEqual([2])
})

it('loads again what was on its way while an article has changed', async () => {
  const { service, shown, put, load } = await open(page(1, 1))
  service.mockImplementationOnce(() => new Promise(() => {}))
  void load()
  service.mockImplementation(page(0))
  put(1, null)
  await vi.waitFor(() => expect(service).toHaveBeenCalledTimes(3))
  await vi.waitFor(() => expect(shown.value).toMatchObject({ rows: [], total: 0 }))
})

it('looks an article up where its publication may have brought it', async () => {
  const { service, lookUp } = await open(page(30, ...Array.from({ length: 30 }, (_, index) => 30 - index)))
  service.mockImplementation(url => page(1, ...(/offset=0&status=published/.test(String(url)) ? [1] : []))())
  expect(await lookUp(1)).toMatchObject({ id: 1 })
})
