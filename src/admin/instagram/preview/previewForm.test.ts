import { expect, it } from 'vitest'
import { AdminArticle } from '../../articles/adminArticle'
import { parse } from 'valibot'
import { initialForm, preparationOf, previewFormMistake, type PreviewForm } from './previewForm'

const article = parse(AdminArticle, {
  id: 1,
  title: 'Мост',
  preview_text: ' [Project]  Откроют в пятницу',
  image_url: '/a.jpg',
  image_urls: ['/a.jpg', '/b.jpg'],
  video_url: '/c.mp4',
})
const chosen = (changes: Partial<PreviewForm>): PreviewForm => ({
  ...initialForm(article),
  isAiGenerated: false,
  ...changes,
})

it('proposes the short text as a caption, else the title', () => {
  expect(initialForm(article).caption).toBe('Откроют в пятницу')
  expect(initialForm({ ...article, preview_text: null }).caption).toBe('Мост')
})

it.each([
  [{}, 'one'],
  [{ chosen: ['/a.jpg'] }, null],
  [{ chosen: ['/a.jpg', '/b.jpg'] }, 'one'],
  [{ chosen: ['/c.mp4'] }, 'one'],
  [{ kind: 'REELS', chosen: ['/c.mp4'] }, null],
  [{ kind: 'CAROUSEL', chosen: ['/a.jpg'] }, 'several'],
  [{ chosen: ['/a.jpg'], caption: 'я'.repeat(2201) }, 'caption'],
  [{ chosen: ['/a.jpg'], isAiGenerated: undefined }, 'ai'],
  [{ kind: 'STORIES', chosen: ['/a.jpg'], caption: 'я'.repeat(2201) }, null],
] as const)('says of %j that this is missing: %s', (changes, missing) =>
  expect(previewFormMistake(article, chosen({ ...changes } as Partial<PreviewForm>))).toBe(missing),
)

it('asks for the media in the order of the article, and for a story without a caption', () => {
  expect(preparationOf(article, chosen({ kind: 'CAROUSEL', chosen: ['/b.jpg', '/a.jpg'] }))).toEqual({
    kind: 'CAROUSEL',
    caption: 'Откроют в пятницу',
    isAiGenerated: false,
    mediaUrls: ['/a.jpg', '/b.jpg'],
  })
  expect(
    preparationOf(article, chosen({ kind: 'STORIES', mediaType: 'VIDEO', chosen: ['/c.mp4'] })),
  ).toMatchObject({ caption: '', mediaType: 'VIDEO', mediaUrls: ['/c.mp4'] })
})
