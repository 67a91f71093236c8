import { effectScope, shallowRef } from 'vue'
import { expect, it, vi } from 'vitest'
import { useToast } from '@/shell/toasts/useToast'
import { recordStream, type FinishedRecording } from '../voice/recording'
import firefoxFilm from './recordedByFirefox.webm?inline'
import type { useCamera } from './useCamera'
import { useVideoRecorder } from './useVideoRecorder'

vi.mock('../voice/recording', async original => ({ ...(await original<object>()), recordStream: vi.fn() }))

/** What Firefox says that it can record. */
const formats = ['video/webm', 'video/webm;codecs=vp8', 'video/webm;codecs=vp8,opus']
vi.stubGlobal('MediaRecorder', { isTypeSupported: (type: string) => formats.includes(type) })

/** A camera that is recorded until somebody stops it; `taken` is what came of it. */
async function film(taken: Promise<FinishedRecording | null>) {
  const camera = { stream: shallowRef({}), open: vi.fn(), close: vi.fn() }
  let stop = () => {}
  const finished = new Promise<FinishedRecording | null>(resolve => (stop = () => resolve(taken)))
  vi.mocked(recordStream).mockReturnValue({ seconds: () => 0, finished, stop, cancel: stop })
  const {
    film,
    phase,
    record,
    stop: end,
  } = effectScope().run(() => useVideoRecorder(camera as unknown as ReturnType<typeof useCamera>, 300))!
  const recording = record()
  end()
  await recording
  return { camera, film, phase }
}

it('shows the camera again when a double press has left no film', async () => {
  const { camera, film: taken, phase } = await film(Promise.resolve(null))
  expect(camera.open).toHaveBeenCalledOnce()
  expect([taken.value, phase.value]).toEqual([null, 'idle'])
})

it('says so when nothing could be recorded, and shows the camera again', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { camera } = await film(Promise.reject(new DOMException('no encoder', 'UnknownError')))
  expect(camera.open).toHaveBeenCalledOnce()
  expect(useToast().toasts.value).toMatchObject([{ message: 'Не удалось начать запись' }])
})

it('records with sound, writes the index, and counts no film as longer than the longest', async () => {
  const blob = new Blob([await (await fetch(firefoxFilm)).arrayBuffer()], { type: 'video/webm' })
  const { film: taken } = await film(Promise.resolve({ blob, duration: 301 }))
  expect(vi.mocked(recordStream).mock.lastCall![1]).toBe('video/webm;codecs=vp8,opus')
  expect(taken.value).toMatchObject({ duration: 300 })
  expect(taken.value!.blob).not.toBe(blob)
})
