import { expect, it } from 'vitest'
import { articleCategoryOf, articleImageUrls, articleVideoUrls, stripProjectMarker } from './articleContent'
import { titleOf } from './articleTitle'

it('never lets a title turn around what is said of it', () => {
  expect(titleOf({ title: ' Мост \u202Eзакрыт' })).toBe('Мост закрыт')
})

it.each([
  [{ category: 'news', preview_text: '[project] Опрос' }, 'news'],
  [{ category: 'project' }, 'project'],
  [{ preview_text: ' [Project] Опрос' }, 'project'],
  [{ category: 'other', preview_text: 'Опрос [project]' }, 'news'],
  [null, 'news'],
])('finds out what %j is about', (article, category) => expect(articleCategoryOf(article)).toBe(category))

it('never shows how the category was written', () => {
  expect(['[project]  Опрос ', 'Опрос', null].map(stripProjectMarker)).toEqual(['Опрос', 'Опрос', ''])
})

it('lists every photo and film once', () => {
  expect(articleImageUrls({ image_url: '/a', image_urls: [' /b ', '/a', '', 7, '/b'] })).toEqual(['/a', '/b'])
  expect(articleVideoUrls({ video_url: null, video_urls: 'none' })).toEqual([])
})
