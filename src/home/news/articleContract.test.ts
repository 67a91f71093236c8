import { expect, it } from 'vitest'
import { parseArticleId, PublishedArticlesContract, readLinkedArticle } from './articleContract'

const article = {
  id: 1,
  title: 'Мост откроют в пятницу',
  preview_text: null,
  content: 'Проезд откроют утром.',
  image_url: '',
  image_urls: ['/media/most.jpg'],
  video_url: null,
  video_thumbnail: null,
  published_at: '2026-12-24T02:00:00.000Z',
  views_count: null,
}
const list = (...articles: object[]) => ({ success: true, articles })

it('takes what is published', () => {
  const longest = { ...article, id: 2, category: 'project', image_url: 'x'.repeat(1000) }
  expect(PublishedArticlesContract.read(list(article, longest)).articles).toEqual([
    { ...article, video_urls: [] },
    { ...longest, video_urls: [] },
  ])
})

it.each([
  ['two articles with one id', list(article, article), 'articles'],
  [
    'more than ten',
    list(...Array.from({ length: 11 }, (_, index) => ({ ...article, id: index + 1 }))),
    'articles',
  ],
  ['a category of its own', list({ ...article, category: 'other' }), 'articles.0.category'],
  ['a blank picture', list({ ...article, image_urls: ['  '] }), 'articles.0.image_urls.0'],
  ['a blank title', list({ ...article, title: ' ' }), 'articles.0.title'],
  ['a time that is none', list({ ...article, published_at: 'вчера' }), 'articles.0.published_at'],
  ['a missing short text', list({ ...article, preview_text: undefined }), 'articles.0.preview_text'],
  ['a failure', { ...list(article), success: false }, 'success'],
])('refuses %s', (_, reply, field) =>
  expect(() => PublishedArticlesContract.read(reply)).toThrow(`HOME_PUBLISHED_ARTICLES_INVALID: ${field}`),
)

const linked = { id: 12, title: 'Мост', content: 'Откроют.' }

it.each([
  ['beside its state', { article: { ...linked, status: 'published' } }],
  ['in an envelope', { data: { article: linked } }],
  ['with pictures that are none', { article: { ...linked, image_urls: 'none', published_at: 7 } }],
])('opens a linked article %s', (_, reply) => expect(readLinkedArticle(reply)).toMatchObject(linked))

it.each([
  ['a draft', { article: { ...linked, status: 'draft' } }],
  ['an id that is a text', { article: { ...linked, id: '12' } }],
  ['nothing to read', { article: { ...linked, content: ' \n' } }],
  ['what the service refuses', { success: false, article: linked }],
])('does not open %s', (_, reply) => expect(() => readLinkedArticle(reply)).toThrow())

it.each([
  ['12', 12],
  ['2147483647', 2147483647],
  ['2147483648', undefined],
  ['012', undefined],
  ['0', undefined],
  ['12345678901', undefined],
  [['12', '13'], undefined],
  [undefined, undefined],
])('reads the id %j', (value, id) => expect(parseArticleId(value)).toBe(id))
