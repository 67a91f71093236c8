import { codedError } from '@/lib/codedError'
import { isNativeShell, nativePlugin } from '@/lib/nativeShell'
import { logger } from '@/server/logger'
import { chooseFiles } from './chooseFiles'

interface Picture {
  /** Image subtype, such as "jpeg". */
  format?: string
  dataUrl?: string
  /** Where the phone keeps the file, and where the page can show it from. */
  path?: string
  webPath?: string
}

interface CameraPlugin {
  getPhoto(options: {
    quality: number
    resultType: 'dataUrl' | 'uri'
    source: 'CAMERA' | 'PHOTOS'
    allowEditing?: boolean
    direction?: 'FRONT' | 'REAR'
    correctOrientation?: boolean
    saveToGallery?: boolean
    width?: number
    height?: number
  }): Promise<Picture>
  pickImages(options: { quality: number; limit: number }): Promise<{ photos: Picture[] }>
}

interface FilesystemPlugin {
  /** The content as base64. */
  readFile(options: { path: string }): Promise<{ data: string }>
}

const camera = nativePlugin<CameraPlugin>('Camera')
const filesystem = nativePlugin<FilesystemPlugin>('Filesystem')

const LONGEST_SIDE_PX = 1920

interface PickedPhoto {
  dataUrl: string
  blob: Blob
}

interface CapturedPhoto extends PickedPhoto {
  format: string
}

interface RecordedVideo {
  blob: File
  /** An object URL: whoever takes the film has to revoke it. */
  uri: string
  duration: 0
}

interface PhotoOptions {
  fromGallery?: boolean
  quality?: number
  allowEditing?: boolean
  direction?: 'front' | 'rear'
}

/** A photo from the camera or the gallery; null when the person has changed their mind. */
export const takePhoto = (options: PhotoOptions = {}): Promise<CapturedPhoto | null> =>
  unlessCancelled('Camera error:', null, () => (isNativeShell() ? takeNativePhoto : chooseWebPhoto)(options))

async function takeNativePhoto({
  fromGallery = false,
  quality = 90,
  allowEditing = false,
  direction = 'rear',
}: PhotoOptions): Promise<CapturedPhoto> {
  const { dataUrl = '', format = 'jpeg' } = await camera.getPhoto({
    quality,
    allowEditing,
    resultType: 'dataUrl',
    source: fromGallery ? 'PHOTOS' : 'CAMERA',
    direction: direction === 'front' ? 'FRONT' : 'REAR',
    correctOrientation: true,
    saveToGallery: false,
    width: LONGEST_SIDE_PX,
    // Of a long screenshot nobody could read anything.
    height: fromGallery ? undefined : LONGEST_SIDE_PX,
  })
  const subtype = format.toLowerCase()
  const blob = new File([await readBlob(dataUrl)], `photo_${Date.now()}.${subtype}`, {
    type: `image/${subtype}`,
  })
  return { dataUrl, blob, format }
}

async function chooseWebPhoto({ fromGallery = false }: PhotoOptions): Promise<CapturedPhoto | null> {
  const [file] = await chooseFiles({ accept: 'image/*', fromCamera: !fromGallery })
  return file ? { ...(await toPickedPhoto(file)), format: file.type.split('/')[1] || 'jpeg' } : null
}

/** Photos from the gallery, at most `limit`; none when the person has changed their mind. */
export const pickPhotos = ({ limit = 5 } = {}): Promise<PickedPhoto[]> =>
  unlessCancelled('Pick photos error:', [], () =>
    (isNativeShell() ? pickNativePhotos : chooseWebPhotos)(limit),
  )

async function pickNativePhotos(limit: number): Promise<PickedPhoto[]> {
  const photos: PickedPhoto[] = []
  // One after the other: several large pictures at once are too much for small phones.
  for (const picture of await pickPictures(limit)) photos.push(await readPicture(picture))
  return photos
}

async function chooseWebPhotos(limit: number): Promise<PickedPhoto[]> {
  const files = await chooseFiles({ accept: 'image/*', multiple: true })
  return Promise.all(files.slice(0, limit).map(toPickedPhoto))
}

/** Not every phone keeps to the limit in its own gallery. */
async function pickPictures(limit: number): Promise<Picture[]> {
  const quality = 90
  if (limit === 1) return [await camera.getPhoto({ quality, resultType: 'uri', source: 'PHOTOS' })]
  const { photos } = await camera.pickImages({ quality, limit })
  if (Array.isArray(photos) && photos.length <= limit) return photos
  throw codedError('PHOTO_PICKER_LIMIT_EXCEEDED')
}

async function readPicture({ path, webPath = '', format = 'jpeg' }: Picture): Promise<PickedPhoto> {
  const dataUrl = path ? `data:image/${format};base64,${(await filesystem.readFile({ path })).data}` : webPath
  return { dataUrl, blob: await readBlob(dataUrl) }
}

/** A new film from the camera; null when the person has changed their mind. */
export const recordVideo = (): Promise<RecordedVideo | null> =>
  unlessCancelled('Record video error:', null, async () => {
    const [file] = await chooseFiles({ accept: 'video/*', fromCamera: true, endsWithFocus: true })
    if (!file) return null
    const blob = new File([file], file.name || `video_${Date.now()}.mp4`, { type: videoType(file) })
    return { blob, uri: URL.createObjectURL(blob), duration: 0 }
  })

/** Some phones don't say what they have filmed. */
function videoType({ type, name }: File): string {
  if (type && type !== 'application/octet-stream') return type
  return /\.3gpp?$/i.test(name) ? 'video/3gpp' : 'video/mp4'
}

async function unlessCancelled<Result>(failed: string, nothing: Result, capture: () => Promise<Result>) {
  try {
    return await capture()
  } catch (error) {
    if (isCaptureCancelled(error)) return nothing
    logger.error(failed, error)
    throw error
  }
}

const isCaptureCancelled = (error: unknown) => {
  const { code, message } = (error ?? {}) as { code?: unknown; message?: unknown }
  return /cancel/i.test(`${code} ${message}`)
}

async function readBlob(url: string): Promise<Blob> {
  const reply = url ? await fetch(url) : null
  if (reply?.ok) return reply.blob()
  throw new Error('The phone has handed over no picture')
}

export const toPickedPhoto = (blob: Blob) =>
  new Promise<PickedPhoto>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve({ dataUrl: reader.result as string, blob })
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(blob)
  })
