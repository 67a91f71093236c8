/*
 * Follows one article from its creation by an administrator through a pending deletion to its
 * removal, checking on the way what outsiders get. The deletion steps are written straight into
 * the state, so only the routes for articles are exercised.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'

it('keeps what authors write, and gives everybody only what is published', async () => {
  const { call, administrate, state } = await serviceForTest()
  const ask = await administrate()
  const body = {
    title: 'Новая',
    content: 'Текст',
    preview_text: '',
    category: 'news',
    image_url: '/uploads/articles/bridge.jpg',
    image_urls: ['/uploads/articles/bridge.jpg'],
    video_url: '',
    video_urls: [],
    video_thumbnail: '',
  }
  const { article } = (await ask('POST', '/articles', body)).body
  // Eight articles are planted, so this is the ninth. The empty video address has become null.
  expect(article).toMatchObject({ id: 9, status: 'draft', video_url: null })
  expect((await call('GET', '/articles/9')).status).toBe(404)

  const drafts = (await ask('GET', '/articles?status=draft&limit=1&offset=1')).body
  // The total of 3 counts all drafts, two planted and this one, while the page holds just one.
  expect([drafts.total, drafts.articles.length]).toEqual([3, 1])
  state.articles.get('9')!.deletion_requested_at = new Date().toISOString()
  const refused = await ask('PUT', '/articles/9', body)
  expect([refused.status, refused.body.error]).toEqual([409, 'ARTICLE_DELETION_PENDING'])
  expect((await call('GET', '/articles')).status).toBe(401)

  state.articles.delete('9')
  expect((await ask('POST', '/articles', body)).body.article.id, 'never the id of another').toBe(10)
})
