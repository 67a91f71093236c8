import type { QueuedAttachment } from '@/server/device/offlineQueue'

const EXTENSIONS = { image: 'jpg', video: 'webm', voice: 'bin', document: 'bin' }

/** A chosen or recorded file as a message takes it along, under its own name where it has one. */
export const createQueuedAttachment = (
  kind: QueuedAttachment['kind'],
  blob: Blob,
  { name, mime, size, duration = 0, thumbnailDataUrl = null }: Partial<QueuedAttachment> = {},
): QueuedAttachment => ({
  kind,
  blob,
  name: name || (blob instanceof File && blob.name) || `${kind}_${Date.now()}.${EXTENSIONS[kind]}`,
  mime: mime || blob.type || 'application/octet-stream',
  size: size ?? blob.size,
  duration,
  thumbnailDataUrl,
})
