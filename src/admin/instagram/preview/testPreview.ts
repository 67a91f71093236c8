import { settings } from '@/settings'

/** An id that ends with these digits. */
export const testUuid = (digits: string | number) =>
  `00000000-0000-4000-8000-${String(digits).padStart(12, '0')}`
const hashOf = (digits: string | number) => String(digits).padStart(64, '0')

export const photo = { contentType: 'image/jpeg', bytes: 9000, width: 1080, height: 1350 }
export const upright = { contentType: 'image/jpeg', bytes: 9000, width: 1080, height: 1920 }
export const film = { ...upright, contentType: 'video/mp4', durationMs: 15_000, fps: 30 }

/** A version as the service describes it, made from these files. */
export function testPreviewVersion(kind: string, files: object[] = [photo], more: object = {}) {
  const assets = files.map((file, index) => {
    const sha256 = hashOf(index)
    const ending = 'fps' in file ? 'mp4' : 'jpg'
    const url = `${settings.origin}/uploads/articles/instagram_${sha256}.${ending}`
    return { url, sha256, sourceSha256: hashOf(99), ...file }
  })
  const urls = assets.map(({ url }) => url)
  const story = kind === 'STORIES' && { caption: '', mediaType: 'fps' in files[0]! ? 'VIDEO' : 'IMAGE' }
  return {
    previewId: testUuid(1),
    targetUsername: settings.instagramAccount,
    variant: { kind, caption: 'Мост откроют', isAiGenerated: false, urls, ...story },
    assets,
    ...more,
  }
}
