import { withDeadline } from '@/lib/withDeadline'

const PATIENCE_MS = 15_000
/** Beyond the end of any film. */
const FAR = 1e9

/** Opens a film without playing it, and closes it when it has been read. */
async function withFilm<T>(
  film: Blob,
  patience: number,
  read: (video: HTMLVideoElement) => Promise<T>,
): Promise<T> {
  const video = Object.assign(document.createElement('video'), { muted: true, preload: 'metadata' })
  const address = URL.createObjectURL(film)
  try {
    return await withDeadline(patience, async () => {
      const opened = told(video, 'loadedmetadata')
      video.src = address
      await opened
      return read(video)
    })
  } finally {
    video.removeAttribute('src')
    video.load()
    URL.revokeObjectURL(address)
  }
}

const told = (video: HTMLVideoElement, event: 'loadedmetadata' | 'seeked') =>
  new Promise((resolve, reject) => {
    video.addEventListener(event, resolve, { once: true })
    video.addEventListener('error', () => reject(new Error('Failed to load video metadata')), { once: true })
  })

function seek(video: HTMLVideoElement, time: number) {
  const arrived = told(video, 'seeked')
  video.currentTime = time
  return arrived
}

/** How long a film is, in seconds (0 when nobody can tell), and how large. */
export const probeVideoMetadata = (film: Blob) =>
  withFilm(film, PATIENCE_MS, async video => {
    // What was recorded in slices doesn't say its length until somebody looks for its end.
    if (!Number.isFinite(video.duration)) await seek(video, FAR)
    const duration = Number.isFinite(video.duration) ? video.duration : 0
    return { duration, width: video.videoWidth, height: video.videoHeight }
  })

const THUMBNAIL_PATIENCE_MS = 3000
const THUMBNAIL_WIDTH = 480

/** A frame from the beginning as a JPEG in a data URL, or a stand-in where the film shows none in time. */
export const videoThumbnail = (film: Blob): Promise<string> =>
  withFilm(film, THUMBNAIL_PATIENCE_MS, async video => {
    // The browser may understand no more than its sound.
    if (!video.videoWidth) throw new Error('There is no picture')
    await seek(video, Math.min(0.1, video.duration))
    const width = Math.min(video.videoWidth, THUMBNAIL_WIDTH)
    const height = Math.round((video.videoHeight * width) / video.videoWidth)
    return drawn(width, height, brush => brush.drawImage(video, 0, 0, width, height))
  }).catch(() =>
    drawn(THUMBNAIL_WIDTH, 270, brush => {
      brush.fillStyle = '#1a1a2e'
      brush.fillRect(0, 0, THUMBNAIL_WIDTH, 270)
      brush.fillStyle = 'white'
      brush.font = '48px Arial'
      brush.textAlign = 'center'
      brush.fillText('▶', THUMBNAIL_WIDTH / 2, 150)
    }),
  )

function drawn(width: number, height: number, draw: (brush: CanvasRenderingContext2D) => void) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  draw(canvas.getContext('2d')!)
  return canvas.toDataURL('image/jpeg', 0.7)
}
