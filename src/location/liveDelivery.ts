/**
 * The right to deliver positions live, which a service may give for one session at a time. This one gives none: the
 * positions go under the account's own sign-in. Every step tells whether it is confirmed.
 */
export interface LiveDelivery {
  prepare(token: string): Promise<DeliveryStep>
  activate(token: string): Promise<DeliveryStep>
  rotate(token: string, replacement: string): Promise<DeliveryStep>
  retire(token: string): Promise<DeliveryStep>
}

export interface DeliveryStep {
  enabled: boolean
  success: boolean
}

const disabled = async (): Promise<DeliveryStep> => ({ enabled: false, success: true })

export const liveDelivery: LiveDelivery = {
  prepare: disabled,
  activate: disabled,
  rotate: disabled,
  retire: disabled,
}
