import * as v from 'valibot'
import { effectScope, nextTick } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { storeAdminSession } from '../../access/adminSession'
import { answer, stubService, testSignInReply } from '../../access/testAdmin'
import { AdminArticle } from '../adminArticle'
import { usePublishing } from '../publishing/usePublishing'
import { useArticles } from '../useArticles'
import { formOf } from './articleForm'
import { keepDraft } from './keptDraft'
import { useArticleEditor } from './useArticleEditor'

/** The one article that the service has. */
let article: { id: number; title: string; content: string; status?: string }
const saved: string[] = []
/** Happens while the article is being published. */
let meanwhile: () => unknown

beforeEach(() => {
  article = { id: 6, title: 'Мост', content: 'Открыт.', status: 'draft' }
  saved.length = 0
  sessionStorage.clear()
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  const service = stubService(answer(404))
  service.mockImplementation(async (url, { method, body } = {}) => {
    const { pathname, searchParams } = new URL(String(url), location.href)
    if (pathname.endsWith('/connections')) return answer(200, { success: true, connections: {} })()
    if (method === 'GET') {
      const isWanted = [null, article.status].includes(searchParams.get('status'))
      return answer(200, { success: true, articles: isWanted ? [article] : [], total: Number(isWanted) })()
    }
    if (pathname.endsWith('/publish')) {
      meanwhile()
      article = { ...article, status: 'published' }
    } else {
      article = { ...article, ...JSON.parse(String(body)) }
      saved.push(article.content)
    }
    return answer(200, { success: true, article })()
  })
})

async function open(status?: 'draft') {
  const screen = effectScope().run(() => {
    const list = useArticles()
    list.status.value = status
    return { list, ...useArticleEditor(list, usePublishing(list)) }
  })!
  await vi.waitFor(() => expect(screen.list.state.value).toBe('ready'))
  return screen
}

it.each([
  ['among all articles', undefined, false],
  ['among the drafts', 'draft', false],
  ['kept across a reload', undefined, true],
] as const)('puts half a text on the site only knowingly: a draft %s', async (_, status, isReloaded) => {
  let editor = await open(status)
  editor.open(v.parse(AdminArticle, article))
  editor.draft.value!.form.content = 'Открыт. Но'
  await nextTick()
  if (isReloaded) editor = await open()
  article.status = 'published'
  await editor.save()
  expect([editor.mistake.value, saved]).toEqual([expect.stringContaining('опубликовали'), []])
  await editor.save()
  expect([editor.draft.value, saved]).toEqual([null, ['Открыт. Но']])
})

it('asks nobody who has published it from here, and written on meanwhile', async () => {
  const editor = await open()
  editor.open()
  const { form } = editor.draft.value!
  Object.assign(form, { title: 'Мост', content: 'Открыт.' })
  meanwhile = () => (form.content = 'Открыт. Почти.')
  await editor.createAndPublish()
  await editor.save()
  expect([article.status, saved]).toEqual(['published', ['Открыт.', 'Открыт. Почти.']])
})

it.each([
  ['was kept by an older version', undefined, 'published'],
  ['comes without it by now', 'draft', undefined],
])('takes no status for a new one when it %s', async (_, before, now) => {
  const form = formOf(v.parse(AdminArticle, article))
  keepDraft({ id: 6, status: before, form: { ...form, content: 'Закрыт.' }, before: form })
  const editor = await open()
  article.status = now
  await editor.save()
  expect(saved).toEqual(['Закрыт.'])
})
