import { effectScope } from 'vue'
import { callEach } from './callEach'

/** Something that goes on until it is ended, once, whoever ends it, such as a call. Nothing of it outlives it. */
export interface Lifetime {
  readonly isOver: boolean
  /** For requests that end with it. */
  readonly signal: AbortSignal
  /** Waits no longer than it lasts: its end rejects. */
  during<T>(work: Promise<T>): Promise<T>
  /** Listeners, watchers and all that ends with a scope end with it. */
  run<T>(begin: () => T): T
  /** The only way to microphone and camera. What the browser hands over after the end is stopped and refused. */
  capture(constraints: MediaStreamConstraints): Promise<MediaStream>
  /** What has to be undone at the end, the latest first; at once when it is over already. */
  whenOver(undo: () => void): void
  /** Microphone and camera first, then the rest. */
  end(reason?: unknown): void
}

/** An undo that throws goes to `report`; the others still run. */
export function createLifetime(report: (failure: unknown) => void): Lifetime {
  const over = new AbortController()
  const { signal } = over
  const scope = effectScope(true)
  const tracks = new Set<MediaStreamTrack>()
  const undos = [() => scope.stop()]
  const isOver = () => signal.aborted

  const ended = new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () => reject(signal.reason))
  })
  ended.catch(() => {})

  return {
    get isOver() {
      return isOver()
    },
    signal,
    during: work => Promise.race([work, ended]),
    run: begin => scope.run(begin)!,
    async capture(constraints) {
      signal.throwIfAborted()
      const stream = await navigator.mediaDevices.getUserMedia(constraints)
      for (const track of stream.getTracks()) {
        if (isOver()) track.stop()
        else tracks.add(track)
      }
      signal.throwIfAborted()
      return stream
    },
    whenOver(undo) {
      if (isOver()) undo()
      else undos.unshift(undo)
    },
    end(reason) {
      if (isOver()) return
      over.abort(reason)
      callEach(tracks, track => track.stop(), report)
      callEach(undos, undo => undo(), report)
    },
  }
}
