import { body, query, unshared, type Abortable } from '../requestOptions'
import { GET, POST } from '../send'

interface Transfer {
  help_request_id: string
  amount: number
  helper_phone?: string | null
}

const createSBPPayment = (payment: Transfer) => POST`/payments/sbp/create`(body(payment))
const confirmPaymentAsPayer = (paymentId: string, receiptUrl: string | null = null) =>
  POST`/payments/${paymentId}/confirm-payer`(body({ receipt_url: receiptUrl }))

/** Money goes from person to person; the service only keeps count of it. */
export const paymentsApi = {
  getUserPayments: (limit = 20, offset = 0, options?: Abortable) =>
    GET`/payments`(query({ limit, offset }), options),
  /** Null while nothing has been paid. */
  getPaymentOfRequest: (requestId: string) => GET`/payments/help-request/${requestId}`(unshared),
  recalcPaymentStats: () => POST`/payments/recalc-stats`(),
  createSBPPayment,
  confirmPaymentAsPayer,
  confirmPaymentAsReceiver: (paymentId: string, options?: Abortable) =>
    POST`/payments/${paymentId}/confirm-receiver`(options),

  // Offered by the service, but used by no screen:
  createPayment: (requestId: string, amount: number, paymentMethod = 'sbp') =>
    POST`/payments/help-request/${requestId}`(body({ amount, payment_method: paymentMethod })),
  confirmPayment: (paymentId: string) => POST`/payments/${paymentId}/confirm`(),
  getPaymentStats: () => GET`/payments/stats`(),
  getPaymentById: (paymentId: string) => GET`/payments/${paymentId}`(),
  createP2PPayment: createSBPPayment,
  confirmP2PPayment: (paymentId: string, details: { receipt_url?: string | null }) =>
    confirmPaymentAsPayer(paymentId, details.receipt_url),
}
