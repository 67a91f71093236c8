import { readFileSync } from 'node:fs'
import sharp from 'sharp'

// Draws all icons from the brand mark. The results are committed; run this again when the mark changes.

const mark = readFileSync('scripts/mark.svg', 'utf8').replace('#2563eb', '#fff')
const rounded = '<rect width="100" height="100" rx="23" fill="#2563eb"/>'
const full = '<rect width="100" height="100" fill="#2563eb"/>'

for (const size of [16, 32]) await draw(`favicon-${size}`, size, 0.86, rounded)
for (const size of [192, 512]) await draw(`icons/icon-${size}x${size}`, size, 0.64, rounded)
await draw('icons/app-icon-192', 192, 0.64, rounded)

// Devices cut these to a shape of their own; the mark stays within the circle that is always left.
for (const size of [152, 167, 180]) await draw(`icons/apple-touch-icon-${size}`, size, 0.6, full)
for (const size of [192, 512]) await draw(`icons/maskable-${size}x${size}`, size, 0.6, full)

// The small signs of notifications: a phone fills their outline with its own colour.
await draw('icons/badge-96x96', 96, 0.92)
await draw('icons/icon-144x144', 144, 0.92)

/**
 * @param {string} name
 * @param {number} size
 * @param {number} width of the mark, as part of the icon
 * @param {string} [ground]
 */
async function draw(name, size, width, ground = '') {
  const placed = mark.replace('<svg', `<svg x="${50 - 50 * width}" width="${100 * width}" height="100"`)
  const icon = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">${ground}${placed}</svg>`
  await sharp(Buffer.from(icon), { density: 0.72 * size })
    .resize(size)
    .png({ palette: true })
    .toFile(`public/${name}.png`)
}
