import { decodePhoto } from '@/server/decodePhoto'
import { logger } from '@/server/logger'

/** Below this size nothing is gained. */
const SMALL_BYTES = 300 * 1024

/** A photo as it goes over a weak line: smaller, or as it was where that wouldn't help. */
export async function compressImage(file: Blob, { maxDim = 1600, quality = 0.82 } = {}): Promise<Blob> {
  if (file.type === 'image/gif' || file.size < SMALL_BYTES) return file
  try {
    const smaller = await encode(await scaledDown(file, maxDim), quality)
    return smaller && smaller.size < file.size ? smaller : file
  } catch (error) {
    logger.warn('compressImage failed, using original:', (error as Error).message)
    return file
  }
}

async function scaledDown(file: Blob, maxDim: number) {
  const { picture, release } = await decodePhoto(file)
  const { width, height } = picture
  const scale = Math.min(1, maxDim / Math.max(width, height))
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
