import { expect, it } from 'vitest'
import { articleBody, charactersOverLimit, composePreviewText, formOf, maxLengthOf } from './articleForm'

it.each([
  ['', 'project', '[project]'],
  [' [PROJECT]  Опрос ', 'project', '[project] Опрос'],
  ['[project] Опрос', 'news', 'Опрос'],
  [null, 'news', ''],
] as const)('keeps the short text %j of %s with the marker that belongs to it', (text, category, kept) =>
  expect(composePreviewText(text, category)).toBe(kept),
)

it('counts the marker of project material with its short text', () => {
  const form = { ...formOf(), preview_text: 'а'.repeat(491) }
  expect([maxLengthOf(form, 'preview_text'), charactersOverLimit(form, 'preview_text')]).toEqual([500, 0])
  form.category = 'project'
  expect([maxLengthOf(form, 'preview_text'), charactersOverLimit(form, 'preview_text')]).toEqual([490, 1])
})

it('sends the first photo and film as those of the article, and texts as they were typed', () => {
  const form = { ...formOf(), title: ' Мост ', image_urls: ['/a', '/b'] }
  expect(articleBody(form)).toEqual({
    title: ' Мост ',
    content: '',
    preview_text: '',
    category: 'news',
    image_url: '/a',
    image_urls: ['/a', '/b'],
    video_url: '',
    video_urls: [],
    video_thumbnail: '',
  })
})
