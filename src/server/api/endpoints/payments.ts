import { body, query, unshared, type Abortable } from '../requestOptions'
import { GET, POST } from '../send'

/** Money goes from person to person; the service only keeps count of it. */
export const paymentEndpoints = {
  getUserPayments: (limit = 20, offset = 0, options?: Abortable) =>
    GET`/payments`(query({ limit, offset }), options),
  /** Null while nothing has been paid. */
  getPaymentOfRequest: (requestId: string) => GET`/payments/help-request/${requestId}`(unshared),
  recalcPaymentStats: () => POST`/payments/recalc-stats`(),
  createSBPPayment: (payment: { help_request_id: string; amount: number; helper_phone?: string | null }) =>
    POST`/payments/sbp/create`(body(payment)),
  confirmPaymentAsPayer: (paymentId: string, receiptUrl: string | null = null) =>
    POST`/payments/${paymentId}/confirm-payer`(body({ receipt_url: receiptUrl })),
  confirmPaymentAsReceiver: (paymentId: string, options?: Abortable) =>
    POST`/payments/${paymentId}/confirm-receiver`(options),
}
