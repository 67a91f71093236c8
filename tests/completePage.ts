import { webcrypto } from 'node:crypto'
import { ReadableStream, TransformStream } from 'node:stream/web'

/* The pages in which unit tests run, made more like those of a browser. */

Object.defineProperty(globalThis, 'crypto', { value: webcrypto })
Object.assign(globalThis, { ReadableStream, TransformStream })

// Several pages share a process, and would hear each other.
const page = crypto.randomUUID()
const { BroadcastChannel } = globalThis
globalThis.BroadcastChannel = class extends BroadcastChannel {
  constructor(name: string) {
    super(`${page} ${name}`)
  }
}

// Vue drops a press in the millisecond in which what is pressed has appeared. No finger is so quick, but a test is.
addEventListener('click', press => Object.assign(press, { _vts: Date.now() + 1 }), { capture: true })
