import { pause } from '@/lib/pause'

/** Loads all of a picture, so that it can take the place of another at once. Rejects where there is none. */
export async function loadPicture(source: Blob | string, signal: AbortSignal): Promise<HTMLImageElement> {
  if (signal.aborted) throw new Error('Map tile is not needed any more')
  const picture = new Image()
  const address = typeof source === 'string' ? source : URL.createObjectURL(source)
  picture.crossOrigin = 'anonymous'
  picture.src = address
  const end = () => {
    // Without any address, or with an empty one, decoding would never end, and keep the whole map in memory.
    picture.src = 'data:,'
    URL.revokeObjectURL(address)
  }
  signal.addEventListener('abort', end, { once: true })
  await picture.decode()
  // Without a network a service worker may answer with an empty picture.
  if (picture.naturalWidth < 2) throw new Error('Map tile is empty')
  return picture
}

/** Cuts a square out of a picture and brings it to the size of the whole. */
export function enlargePart(picture: HTMLImageElement, part: { left: number; top: number; side: number }) {
  const canvas = document.createElement('canvas')
  const { naturalWidth: width, naturalHeight: height } = picture
  canvas.width = width
  canvas.height = height
  const { left, top, side } = part
  canvas
    .getContext('2d')!
    .drawImage(picture, left * width, top * height, side * width, side * height, 0, 0, width, height)
  return new Promise<Blob | null>(resolve => canvas.toBlob(resolve))
}

/** Waits, but no longer than until the device is online again. */
export async function pauseBeforeRetry(ms: number, signal: AbortSignal) {
  const over = new AbortController()
  const end = () => over.abort()
  window.addEventListener('online', end, { signal: over.signal })
  signal.addEventListener('abort', end, { signal: over.signal })
  await pause(ms, over.signal)
  end()
}
