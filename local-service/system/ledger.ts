import type { Payment, State } from '../state'

/** A payment that only the ledger of the administration shows: the screens of drivers have their own. */
export interface LedgerPayment extends Omit<
  Payment,
  'payment_method' | 'help_request_id' | 'from_user_id' | 'to_user_id'
> {
  payment_method: 'sbp' | 'cash'
  user_name: string
  recipient_name: string
}

export function plantLedger(_state: State) {}
