export interface Recording {
  blob: Blob
  /** In whole seconds. */
  duration: number
}

const WEB_FORMATS = ['audio/webm;codecs=opus', 'audio/webm']
const MP4_FORMATS = ['audio/mp4;codecs=mp4a.40.2', 'audio/mp4']

/** The first that the device can record. Safari does best with MP4. */
function chooseFormat() {
  const isSafari = /^((?!chrome|android).)*safari/i.test(navigator.userAgent)
  const formats = isSafari
    ? [...MP4_FORMATS, ...WEB_FORMATS]
    : [...WEB_FORMATS, 'audio/ogg;codecs=opus', ...MP4_FORMATS]
  return formats.find(format => MediaRecorder.isTypeSupported(format))
}

/** Records what the microphone hears, until it is stopped or the microphone goes away. */
export function startRecording(microphone: MediaStream) {
  const recorder = new MediaRecorder(microphone, { mimeType: chooseFormat() })
  const chunks: Blob[] = []
  const startedAt = performance.now()
  const seconds = () => Math.floor((performance.now() - startedAt) / 1000)
  let isWanted = true

  /** Null when it has been cancelled, or nothing was heard. */
  const finished = new Promise<Recording | null>(resolve => {
    recorder.ondataavailable = ({ data }) => void (data.size && chunks.push(data))
    recorder.onstop = () => {
      closeMicrophone(microphone)
      const blob = new Blob(chunks, { type: recorder.mimeType || 'audio/webm' })
      resolve(isWanted && blob.size ? { blob, duration: seconds() } : null)
    }
  })
  recorder.start()

  const stop = () => recorder.state !== 'inactive' && recorder.stop()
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

export const openMicrophone = () =>
  navigator.mediaDevices.getUserMedia({
    audio: { echoCancellation: true, noiseSuppression: true, autoGainControl: true },
  })

export const closeMicrophone = (microphone: MediaStream) =>
  microphone.getTracks().forEach(track => track.stop())
