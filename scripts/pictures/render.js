import { mkdirSync, writeFileSync } from 'node:fs'
import sharp from 'sharp'
import { hero } from './scenes/hero.js'
import { scenes } from './scenes/scenes.js'
import { stories } from './stories/stories.js'

// Draws the pictures of the home screens. The results are committed; run this again when a drawing changes.

const folder = 'src/home/pictures'
/** Other features show them, too. */
const sharedFolder = 'src/shell/brand/pictures'
for (const path of [folder, sharedFolder]) mkdirSync(path, { recursive: true })

for (const time of ['day', 'night']) {
  const night = time === 'night'
  // The first thing that a visitor sees: as a drawing it has a tenth of the bytes, and is sharp everywhere.
  writeFileSync(`${sharedFolder}/help-${time}.svg`, hero(night, false))
  writeFileSync(`${sharedFolder}/help-tall-${time}.svg`, hero(night, true))
  for (const [day, draw] of Object.entries(scenes)) await render(`${day}-${time}`, draw(night), [960, 1600])
}
for (const [name, draw] of Object.entries(stories)) await render(`story-${name}`, draw(), [432, 864])

/**
 * @param {string} name
 * @param {string} drawing
 * @param {number[]} widths
 */
async function render(name, drawing, widths) {
  for (const width of widths)
    await sharp(Buffer.from(drawing), { density: 144 })
      .resize(width)
      .webp({ quality: 75, effort: 6, smartSubsample: true })
      .toFile(`${folder}/${name}-${width}.webp`)
}
