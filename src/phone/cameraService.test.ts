import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { logger } from '@/server/logger'
import { pickPhotos, recordVideo, takePhoto } from './cameraService'

const phone = vi.hoisted(() => ({
  isNative: false,
  getPhoto: vi.fn(),
  pickImages: vi.fn(),
  readFile: vi.fn(),
}))
vi.mock('@/lib/nativeShell', () => ({ isNativeShell: () => phone.isNative, nativePlugin: () => phone }))

const complain = vi.fn()
beforeEach(() => {
  phone.isNative = false
  for (const operation of [phone.getPhoto, phone.pickImages, phone.readFile]) operation.mockReset()
  complain.mockReset()
  vi.spyOn(logger, 'error').mockImplementation(complain)
  URL.createObjectURL = () => 'blob:film'
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const photo = (name: string) => new File(['photo'], name, { type: 'image/png' })

/** The person chooses these files in the browser's own dialog, or closes it with the event. */
function choose(files: File[], event: 'change' | 'cancel' | null = 'change') {
  const input = document.querySelector<HTMLInputElement>('input[type=file]')!
  Object.defineProperty(input, 'files', { value: files })
  if (event) input.dispatchEvent(new Event(event))
  return input
}

it('takes a photo with the camera of a browser', async () => {
  const taken = takePhoto()
  const input = choose([photo('road.png')])
  expect([input.accept, input.getAttribute('capture')]).toEqual(['image/*', 'environment'])
  expect(await taken).toMatchObject({ dataUrl: 'data:image/png;base64,cGhvdG8=', format: 'png' })

  const given = takePhoto({ fromGallery: true })
  expect(choose([], 'cancel').hasAttribute('capture')).toBe(false)
  expect(await given).toBeNull()
  expect(document.querySelector('input')).toBeNull()
})

it('takes no more photos from a browser than there is room for', async () => {
  const picked = pickPhotos({ limit: 3 })
  choose(['1', '2', '3', '4', '5'].map(photo))
  expect((await picked).map(({ blob }) => (blob as File).name)).toEqual(['1', '2', '3'])
})

it('turns what the phone has photographed into a file', async () => {
  phone.isNative = true
  // The test page can't put the runtime's own blobs into a file.
  vi.stubGlobal('fetch', async () => ({ ok: true, blob: async () => new Blob(['photo']) }))
  phone.getPhoto.mockResolvedValue({ dataUrl: 'data:image/jpeg;base64,cGhvdG8=', format: 'JPEG' })
  const { blob, format } = (await takePhoto({ direction: 'front' }))!
  expect(phone.getPhoto).toHaveBeenCalledWith(
    expect.objectContaining({ source: 'CAMERA', direction: 'FRONT' }),
  )
  expect([format, blob.type, blob.size]).toEqual(['JPEG', 'image/jpeg', 5])
  expect((blob as File).name).toMatch(/^photo_\d+\.jpeg$/)

  await takePhoto({ fromGallery: true })
  const { width, height } = phone.getPhoto.mock.lastCall![0]
  expect([width, height], 'a long screenshot stays wide enough to be read').toEqual([1920, undefined])
})

it('reads what was picked on the phone, and refuses more than was asked for', async () => {
  phone.isNative = true
  phone.readFile.mockResolvedValue({ data: 'cGhvdG8=' })
  phone.pickImages.mockResolvedValue({ photos: [{ path: '/1.png', format: 'png' }, { path: '/2.jpg' }] })
  const picked = await pickPhotos({ limit: 2 })
  expect(picked.map(({ blob }) => [blob.type, blob.size])).toEqual([
    ['image/png', 5],
    ['image/jpeg', 5],
  ])
  phone.getPhoto.mockResolvedValue({ path: '/3.jpg' })
  expect(await pickPhotos({ limit: 1 })).toHaveLength(1)

  phone.pickImages.mockResolvedValue({ photos: Array(6).fill({ path: '/1.png' }) })
  await expect(pickPhotos()).rejects.toThrow('PHOTO_PICKER_LIMIT_EXCEEDED')
  expect(complain).toHaveBeenCalledWith('Pick photos error:', expect.any(Error))
})

it('takes a change of mind for an answer, and passes on what went wrong', async () => {
  phone.isNative = true
  phone.getPhoto.mockRejectedValue(new Error('User Cancelled photos app'))
  phone.pickImages.mockRejectedValue({ code: 'PICKER_CANCELED' })
  expect([await takePhoto(), await pickPhotos()]).toEqual([null, []])
  expect(complain).not.toHaveBeenCalled()

  phone.getPhoto.mockRejectedValue(new Error('No camera'))
  await expect(takePhoto()).rejects.toThrow('No camera')
  phone.getPhoto.mockResolvedValue({})
  await expect(takePhoto()).rejects.toThrow('no picture')
})

it.each([
  ['road.MOV', '', 'video/mp4'],
  ['road.3GP', 'application/octet-stream', 'video/3gpp'],
  ['road.webm', 'video/webm', 'video/webm'],
  ['', '', 'video/mp4'],
])('records "%s" of the type "%s" as %s', async (name, type, expected) => {
  const recorded = recordVideo()
  choose([new File(['film'], name, { type })])
  const { blob, uri, duration } = (await recorded)!
  expect([blob.type, blob.size, uri, duration]).toEqual([expected, 4, 'blob:film', 0])
  expect(blob.name).toMatch(name || /^video_\d+\.mp4$/)
})

it('waits for the film when the phone asks for permission first', async () => {
  vi.useFakeTimers()
  const recorded = recordVideo()
  window.dispatchEvent(new Event('focus'))
  await vi.advanceTimersByTimeAsync(100)
  window.dispatchEvent(new Event('blur'))
  await vi.advanceTimersByTimeAsync(30_000)
  choose([new File(['film'], 'road.mp4', { type: 'video/mp4' })])
  expect(await recorded).toMatchObject({ uri: 'blob:film' })
})

it('ends a recording half a second after the return to a page that hears nothing of it', async () => {
  vi.useFakeTimers()
  const settled = vi.fn()
  void recordVideo().then(settled)
  choose([], null)
  window.dispatchEvent(new Event('focus'))
  await vi.advanceTimersByTimeAsync(499)
  expect(settled).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(settled).toHaveBeenCalledWith(null)
})
