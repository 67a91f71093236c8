import { effectScope, shallowRef } from 'vue'
import { expect, it, vi } from 'vitest'
import { startRecording, type Recording } from '../voice/recording'
import type { useCamera } from './useCamera'
import { useFilm } from './useFilm'

vi.mock('../voice/recording', () => ({ recordable: () => 'video/webm', startRecording: vi.fn() }))

/** A camera that is recorded until somebody stops it; `taken` is what came of it. */
async function film(taken: Recording | null) {
  const camera = { stream: shallowRef({}), open: vi.fn(), close: vi.fn() }
  let stop = () => {}
  const finished = new Promise<Recording | null>(resolve => (stop = () => resolve(taken)))
  vi.mocked(startRecording).mockReturnValue({ seconds: () => 0, finished, stop, cancel: stop })
  const {
    film,
    phase,
    record,
    stop: end,
  } = effectScope().run(() => useFilm(camera as unknown as ReturnType<typeof useCamera>, 300))!
  const recording = record()
  end()
  await recording
  return { camera, film, phase }
}

it('shows the camera again when a double press has left no film', async () => {
  const { camera, film: taken, phase } = await film(null)
  expect(camera.open).toHaveBeenCalledOnce()
  expect([taken.value, phase.value]).toEqual([null, 'idle'])
})

it('counts no film as longer than the longest', async () => {
  const { film: taken } = await film({ blob: new Blob(['film']), duration: 301 })
  expect(taken.value?.duration).toBe(300)
})
