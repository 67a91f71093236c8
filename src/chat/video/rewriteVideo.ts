import {
  BlobSource,
  BufferTarget,
  Conversion,
  Input,
  MATROSKA,
  MP4,
  Mp4OutputFormat,
  Output,
  QTFF,
  Quality,
  WEBM,
  WebMOutputFormat,
} from 'mediabunny'
import { codedError } from '@/lib/codedError'

const WIDTH = 720
const FRAMES_A_SECOND = 30
const BITS_A_SECOND = 1_000_000
/** As long as the per cent may stand still while somebody is looking. */
const STANDSTILL_S = 30

const read = (film: Blob) => new Input({ source: new BlobSource(film), formats: [MP4, QTFF, WEBM, MATROSKA] })

/**
 * A film as a browser has recorded it says nothing or nonsense of its length, nor where its pictures are: others can't
 * wind it, and Firefox ends Chromium's MP4 after its first picture. The copy says both.
 */
export async function indexVideo(film: Blob): Promise<Blob> {
  const target = new BufferTarget()
  // Firefox can't wind its own pictures in an MP4.
  const format = film.type.includes('webm') ? new WebMOutputFormat() : new Mp4OutputFormat()
  const conversion = await Conversion.init({
    input: read(film),
    output: new Output({ format, target }),
    copy: { mode: 'forced', shiftTolerance: Infinity },
    showWarnings: false,
  })
  if (conversion.discardedTracks.length > 0) throw codedError('VIDEO_NOT_CONVERTIBLE')
  await conversion.execute()
  return new Blob([target.buffer!], { type: film.type })
}

/** A smaller copy of a film, with its sound. Tells the per cent that are done. */
export async function shrinkVideo(
  film: Blob,
  signal: AbortSignal,
  onProgress: (percent: number) => void,
): Promise<Blob> {
  const target = new BufferTarget()
  const conversion = await Conversion.init({
    input: read(film),
    output: new Output({ format: new Mp4OutputFormat(), target }),
    tracks: 'primary',
    video: async track => ({
      width: Math.min(WIDTH, await track.getDisplayWidth()),
      frameRate: FRAMES_A_SECOND,
      quality: new Quality({ bitrate: BITS_A_SECOND }),
      forceTranscode: true,
    }),
    showWarnings: false,
  })
  const hasPicture = conversion.utilizedTracks.some(track => track.isVideoTrack())
  if (!conversion.isValid || !hasPicture) throw codedError('VIDEO_NOT_CONVERTIBLE')

  const giveUp = () => void conversion.cancel()
  signal.throwIfAborted()
  signal.addEventListener('abort', giveUp)
  let percent = 0
  let still = 0
  const watching = setInterval(() => {
    if (!document.hidden && ++still > STANDSTILL_S) giveUp()
  }, 1000)
  conversion.onProgress = done => {
    const now = Math.floor(100 * done)
    if (now <= percent) return
    still = 0
    onProgress((percent = now))
  }
  try {
    await conversion.execute()
    return new Blob([target.buffer!], { type: 'video/mp4' })
  } finally {
    clearInterval(watching)
    signal.removeEventListener('abort', giveUp)
  }
}
