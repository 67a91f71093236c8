import { isNativeShell, nativePlugin } from '@/lib/nativeShell'
import { parseUrl } from '@/lib/parseUrl'
import { openOutside } from '@/phone/handleOutsideLinkClick'
import { logger } from '@/server/logger'
import { safeFileName } from './documentFile'

interface FileDownloadPlugin {
  download(file: { url: string; filename: string; mimeType?: string }): Promise<unknown>
}

const MEDIA_TYPE = /^[\w!#$&^.+*-]+\/[\w!#$&^.+*-]+$/

/** Saves a document on the device, or has another application open it. Rejects when neither can be done. */
export async function downloadChatDocument(
  address: string | null,
  name: unknown,
  mime: unknown,
): Promise<'started' | 'external'> {
  const url = parseUrl(address ?? '')
  if (!url || !/^https?:$/.test(url.protocol)) throw new Error('Document URL must be absolute HTTP(S)')
  const filename = safeFileName(name)
  if (!isNativeShell()) {
    save(url.href, filename)
    return 'started'
  }

  const type = String(mime ?? '')
    .split(';')[0]!
    .trim()
    .toLowerCase()
  try {
    await nativePlugin<FileDownloadPlugin>('FileDownload').download({
      url: url.href,
      filename,
      ...(type.length <= 127 && MEDIA_TYPE.test(type) && { mimeType: type }),
    })
    return 'started'
  } catch (error) {
    logger.warn('The phone could not save a document:', error)
  }
  await openOutside(url.href).catch(() => openWindow(url.href))
  return 'external'
}

function save(href: string, filename: string) {
  const link = document.createElement('a')
  Object.assign(link, {
    href,
    download: filename,
    target: '_blank',
    rel: 'noopener noreferrer',
    hidden: true,
  })
  document.body.append(link)
  link.click()
  link.remove()
}

function openWindow(url: string) {
  const opened = window.open('', '_blank')
  if (!opened) throw new Error('Unable to open document fallback')
  opened.opener = null
  opened.location.replace(url)
}
