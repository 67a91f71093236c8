import { expect, it, vi } from 'vitest'
import type { Run } from '@/lib/useLatest'
import { prepareVideo } from './prepareVideo'

const MEGABYTE = 1024 * 1024
const film = (name: string, type: string, megabytes: number) =>
  Object.defineProperty(new File([], name, { type }), 'size', { value: megabytes * MEGABYTE })

let probed = 0
vi.mock('./probeVideoMetadata', () => ({
  probeVideoMetadata: async () => ({ duration: probed }),
  videoThumbnail: async () => 'data:first',
}))
vi.mock('./rewriteVideo', () => ({ shrinkVideo: async () => film('', 'video/mp4', 40) }))

/** `counted` are the seconds that the recorder has counted, `known` those that the film itself tells. */
const prepare = (name: string, type: string, megabytes: number, { counted = 0, known = 10 }) => {
  probed = known
  const run: Run = { signal: new AbortController().signal, current: true }
  return prepareVideo(film(name, type, megabytes), counted, run, () => {})
}

it.each([
  ['a small film as it is', 'a.mov', 'video/quicktime', 90, {}, 'a.mov video/quicktime 90 MB 10 s'],
  ['a large film made smaller', 'b.mov', 'video/quicktime', 150, {}, 'b.mp4 video/mp4 40 MB 10 s'],
  ['a film that says nothing of itself', 'c', '', 1, { counted: 7, known: 0 }, 'c video/mp4 1 MB 7 s'],
  ['five minutes', 'd.webm', 'video/webm', 1, { known: 300 }, 'd.webm video/webm 1 MB 300 s'],
])('takes %s', async (_, name, type, megabytes, lengths, expected) => {
  const taken = await prepare(name, type, megabytes, lengths)
  expect(`${taken.name} ${taken.mime} ${taken.size / MEGABYTE} MB ${taken.duration} s`).toBe(expected)
  expect(taken.thumbnailDataUrl).toBe('data:first')
})

it.each([
  ['a moment more than five minutes', 'video/mp4', 1, { known: 300.5 }, 'Ваше видео: 5:00'],
  ['what is too large to be made smaller', 'video/mp4', 501, {}, 'до сжатия: 500 МБ'],
  ['what is no film', 'application/pdf', 1, {}, 'Поддерживаются MP4'],
])('refuses %s', (_, type, megabytes, lengths, reason) =>
  expect(prepare('film', type, megabytes, lengths)).rejects.toThrow(reason),
)
