import { expect, it } from 'vitest'
import { withoutPlace } from './withoutPlace'

/** A part of a film: its length, its name and what is in it. */
const part = (name: string, content: string) =>
  `\0\0\0${String.fromCharCode(8 + content.length)}${name}${content}`
const film = (...descriptions: string[]) =>
  part('ftyp', 'qt  0000') +
  part('mdat', 'pictures') +
  part('moov', [part('mvhd', 'length'), ...descriptions].join(''))

it('takes out of a film where it was taken, and moves nothing else', async () => {
  const place = '+54.7104+020.5101/'
  const given = film(part('udta', place), part('trak', 'how it looks'), part('meta', place))
  const name = 'IMG_1.MOV'
  const bare = await withoutPlace(new File([given], name, { type: 'video/quicktime' }))
  const free = part('free', '\0'.repeat(place.length))
  expect(await bare.text()).toBe(film(free, part('trak', 'how it looks'), free))
  expect(bare).toMatchObject({ name, type: 'video/quicktime' })
})

it.each([film(), '\x1aEߣ of a browser’s own film', ''])('leaves %j as it is', async content => {
  const film = new Blob([content])
  expect(await withoutPlace(film)).toBe(film)
})
