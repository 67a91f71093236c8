import { parseUrl } from '@/lib/parseUrl'
import { isOwnMedia } from '@/server/apiAddress'
import { resolveAssetUrl } from '@/shell/mediaUrls'

/**
 * Where a file lies that somebody has sent, or null when that isn't our own service: an address of theirs would learn
 * where operators are, or hand them a page of its own.
 */
export function trustedFileUrl(address: string): string | null {
  const url = parseUrl(resolveAssetUrl(address) ?? '', location.href)
  return url && /^https?:$/.test(url.protocol) && isOwnMedia(url) ? url.href : null
}
