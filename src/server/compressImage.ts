import { decodePhoto } from '@/server/decodePhoto'
import { logger } from '@/server/logger'

/** Below this size nothing is gained. */
const SMALL_BYTES = 300 * 1024
const LONGEST_SIDE = 1600

interface Wanted {
  /** Where the service takes no longer side. Without it a long screenshot stays wide enough to be read. */
  maxDim?: number
  quality?: number
}

/** A photo as it goes over a weak line: smaller, or as it was where that wouldn't help. */
export async function compressImage(file: Blob, { maxDim, quality = 0.82 }: Wanted = {}): Promise<Blob> {
  // A GIF may move.
  const mayStay = file.type === 'image/gif' || file.size < SMALL_BYTES
  try {
    if (mayStay && (await mayBeSent(file))) return file
    const smaller = await encode(await scaledDown(file, maxDim), quality)
    return smaller && (smaller.size < file.size || !(await mayBeSent(file))) ? smaller : file
  } catch (error) {
    logger.warn('compressImage failed, using original:', (error as Error).message)
    return file
  }
}

/** What every browser shows, whatever its name: people call what an iPhone has taken .jpg. */
const PICTURE = /^(ÿØ|.PNG|GIF8|RIFF.{4}WEBP)/s
/** Where it was taken, as cameras write it (its number in Exif, in both orders of bytes) and as programs do. */
const PLACE = /%\0\cD\0{3}\cA|%.\cD\0\cA\0{3}|GPSLatitude/s

/** Whether others can see a photo, and don't learn from it where it was taken: that may be somebody's home. */
export async function mayBeSent(photo: Blob): Promise<boolean> {
  const content = new TextDecoder('latin1').decode(await photo.arrayBuffer())
  return PICTURE.test(content) && !PLACE.test(content)
}

async function scaledDown(file: Blob, maxDim?: number) {
  const { picture, release } = await decodePhoto(file)
  const { width, height } = picture
  // Of a WebP that would be higher than 16,383 pixels, the rest is missing.
  const longest = Math.max(width, maxDim ? height : Math.max(Math.min(height, 3 * width), height / 10))
  const scale = Math.min(1, (maxDim ?? LONGEST_SIDE) / longest)
  const canvas = Object.assign(document.createElement('canvas'), {
    width: Math.round(width * scale),
    height: Math.round(height * scale),
  })
  const brush = canvas.getContext('2d')!
  // A JPEG has no transparent parts and would show them black.
  brush.fillStyle = 'white'
  brush.fillRect(0, 0, canvas.width, canvas.height)
  brush.drawImage(picture, 0, 0, canvas.width, canvas.height)
  release()
  return canvas
}

/** As WebP; browsers that can't write it give a PNG instead, and are asked for a JPEG. */
async function encode(canvas: HTMLCanvasElement, quality: number): Promise<File | null> {
  for (const [type, extension] of [
    ['image/webp', 'webp'],
    ['image/jpeg', 'jpg'],
  ] as const) {
    const picture = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, type, quality))
    if (picture?.type === type) return new File([picture], `photo_${Date.now()}.${extension}`, { type })
  }
  return null
}
