import { settings } from '@/settings'

/**
 * By its code the service knows who has invited somebody. Others open it in a browser of their own, wherever this page
 * comes from.
 */
export const invitationLink = (code: string): string =>
  `${settings.origin}/register?ref=${encodeURIComponent(code)}`
