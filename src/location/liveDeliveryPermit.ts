/**
 * The right to deliver positions live, which a service may give for one session at a time: first announced, then
 * active as soon as somebody needs the positions. Each step tells whether it is confirmed.
 */
interface LiveDeliveryPermit {
  prepare(token: string): Promise<DeliveryStepResult>
  activate(token: string): Promise<DeliveryStepResult>
  rotate(token: string, replacement: string): Promise<DeliveryStepResult>
  retire(token: string): Promise<DeliveryEnd>
}

export interface DeliveryStepResult {
  enabled: boolean
  success: boolean
}

interface DeliveryEnd extends DeliveryStepResult {
  /** The device keeps nothing of the session, and the service has ended it. */
  locationDeliveryLocalConfirmed: boolean
  locationDeliveryRetireConfirmed: boolean
}

const disabled = async () => ({ enabled: false, success: true })

/** Our service needs no such permit, as positions go under the account's own sign-in: each step just succeeds. */
export const liveDeliveryPermit: LiveDeliveryPermit = {
  prepare: disabled,
  activate: disabled,
  rotate: disabled,
  retire: async () => ({
    ...(await disabled()),
    locationDeliveryLocalConfirmed: true,
    locationDeliveryRetireConfirmed: true,
  }),
}
