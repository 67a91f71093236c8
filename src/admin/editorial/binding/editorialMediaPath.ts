import { settings } from '@/settings'

const ENDINGS = { image: ['jpg', 'jpeg', 'png', 'webp', 'gif'], video: ['mp4'] }
const OWN_PATH = /^(?!.*\/\/)\/uploads\/articles\/[\w/-]+\.([a-z\d]+)$/

/** The path of a photo or film that the service itself keeps for articles; null for whatever lies elsewhere. */
export function editorialMediaPath(address: string | null, kind: keyof typeof ENDINGS): string | null {
  const path = address?.startsWith(`${settings.origin}/`) ? address.slice(settings.origin.length) : address
  const ending = OWN_PATH.exec(path ?? '')?.[1]
  return ending && ENDINGS[kind].includes(ending) ? path : null
}
