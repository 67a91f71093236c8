import { ALL_FORMATS, BlobSource, Input } from 'mediabunny'
import { expect, it } from 'vitest'
import chromiumFilm from './recordedByChromium.mp4?inline'
import firefoxFilm from './recordedByFirefox.webm?inline'
import { indexVideo } from './rewriteVideo'

const open = (film: Blob) => new Input({ source: new BlobSource(film), formats: ALL_FORMATS })

it.each([
  ['Firefox', firefoxFilm, 'video/webm;codecs=vp8,opus', null],
  ['Chromium', chromiumFilm, 'video/mp4;codecs=vp9,opus', 0.0644],
])('lets a film recorded by %s say how long it is', async (_, address, type, said) => {
  const recorded = new Blob([await (await fetch(address)).arrayBuffer()], { type })
  expect(await open(recorded).getDurationFromMetadata()).toBe(said)

  const film = await indexVideo(recorded)
  expect(film.type).toBe(type)
  expect(await open(film).getDurationFromMetadata()).toBeCloseTo(2, 0)
  expect((await open(film).getTracks()).map(track => track.type).sort()).toEqual(['audio', 'video'])
})
