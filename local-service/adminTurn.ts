import type { DesignId } from '../src/admin/assistant/designs'

/** What an administrator has asked the assistant, and its answer. */
export interface AdminTurn {
  /** As the client has named it. */
  id: string
  admin_id: string
  design: DesignId
  delivery_id: string
  publish_claim_id: string
  text: string
  /** "ready": nobody has got the answer yet. "delivery_unknown": it was sent, and nobody has confirmed it. */
  status: 'admitted' | 'ready' | 'delivery_unknown' | 'delivered'
}
