import { listen } from '@/lib/listen'
import { MICROPHONE_CONSTRAINTS } from '@/lib/microphone'
import { CRITICAL_SESSION_EVENT } from '@/server/sounds/criticalAudioSession'

export interface FinishedRecording {
  blob: Blob
  /** In whole seconds. */
  duration: number
}

const WEB_FORMATS = ['audio/webm;codecs=opus', 'audio/webm']
const MP4_FORMATS = ['audio/mp4;codecs=mp4a.40.2', 'audio/mp4']

/** Safari does best with MP4. Only Firefox records Ogg, and its WebM plays in no other browser. */
function chooseFormat() {
  const isSafari = /^((?!chrome|android).)*safari/i.test(navigator.userAgent)
  const formats = isSafari
    ? [...MP4_FORMATS, ...WEB_FORMATS]
    : ['audio/ogg;codecs=opus', ...WEB_FORMATS, ...MP4_FORMATS]
  return findRecordableFormat(formats)
}

export const findRecordableFormat = (formats: string[]) =>
  formats.find(format => MediaRecorder.isTypeSupported(format))

/** Browsers take three times as much by themselves: too much for a weak line, and for a long message. */
const SPEECH_BITS_A_SECOND = 48_000

/** Records what the microphone hears or a camera sees, until it is stopped, the device goes away or somebody calls. */
export function recordStream(
  source: MediaStream,
  mimeType = chooseFormat(),
  /** For what is too large to be kept in one piece until the end. */
  sliceMs?: number,
) {
  // A film keeps its sound as it is.
  const audioBitsPerSecond = mimeType?.startsWith('audio') ? SPEECH_BITS_A_SECOND : undefined
  const recorder = new MediaRecorder(source, { mimeType, audioBitsPerSecond })
  const chunks: Blob[] = []
  const startedAt = performance.now()
  const seconds = () => Math.floor((performance.now() - startedAt) / 1000)
  let isWanted = true
  let failure: unknown

  /** Null when it has been cancelled, or nothing was heard. Fails when the recorder did before it had anything. */
  const finished = new Promise<FinishedRecording | null>((resolve, reject) => {
    recorder.ondataavailable = ({ data }) => void (data.size && chunks.push(data))
    recorder.onerror = ({ error }) => void (failure = error)
    recorder.onstop = () => {
      endListening()
      closeStream(source)
      const blob = new Blob(chunks, { type: recorder.mimeType || 'audio/webm' })
      if (isWanted && blob.size) resolve({ blob, duration: seconds() })
      else if (isWanted && failure) reject(failure as Error)
      else resolve(null)
    }
  })
  recorder.start(sliceMs)

  const stop = () => recorder.state !== 'inactive' && recorder.stop()
  // What is said in a call is meant for nobody else.
  const endListening = listen(window, CRITICAL_SESSION_EVENT, ({ detail }) => detail.active && stop())
  return {
    seconds,
    finished,
    stop,
    cancel() {
      isWanted = false
      stop()
    },
  }
}

export const openMicrophone = () => navigator.mediaDevices.getUserMedia({ audio: MICROPHONE_CONSTRAINTS })

export const closeStream = (stream: MediaStream) => stream.getTracks().forEach(track => track.stop())
