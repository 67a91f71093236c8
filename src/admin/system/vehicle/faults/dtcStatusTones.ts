import type { Tone } from '@/ui/tone'
import type { DtcStatus } from '../diagnosticGateway'

/** How urgent a trouble code is by its status. */
export const dtcStatusTones: Record<DtcStatus, Tone> = {
  current: 'danger',
  pending: 'warning',
  permanent: 'danger',
  historic: 'none',
}
