import { randomUUID } from 'node:crypto'
import { ago, days, hours } from '../../demo'
import type { Payment, State } from '../../state'

/** A payment that only the ledger of the administration shows: the screens of drivers have their own. */
export interface LedgerPayment extends Omit<
  Payment,
  'payment_method' | 'help_request_id' | 'from_user_id' | 'to_user_id'
> {
  payment_method: 'sbp' | 'cash'
  user_name: string
  recipient_name: string
}

/** What people have paid each other, whichever screens show it, with the names of both. */
export function ledgerOf({ payments, ledgerPayments, users }: State): LedgerPayment[] {
  const nameOf = (id: string) => users.get(id)?.full_name ?? ''
  const ofDrivers = [...payments.values()].map(({ from_user_id, to_user_id, ...payment }) => ({
    ...payment,
    user_name: nameOf(from_user_id),
    recipient_name: nameOf(to_user_id),
  }))
  return [...ledgerPayments.values(), ...ofDrivers]
}

/** Between whom, what, and who of them has confirmed it: both, the payer alone or nobody yet. */
interface Deal {
  names: [payer: string, recipient: string]
  amount: number
  method?: LedgerPayment['payment_method']
  confirmed?: 'both' | 'payer'
  isPending?: boolean
}

export function addToLedger(state: State, created_at: string, deal: Deal) {
  const { names, amount, method = 'sbp', confirmed = 'both', isPending = false } = deal
  const payment: LedgerPayment = {
    id: randomUUID(),
    amount,
    payment_method: method,
    helper_phone: null,
    receipt_url: null,
    payer_confirmed: true,
    receiver_confirmed: confirmed === 'both',
    status: isPending ? 'pending' : 'completed',
    user_name: names[0],
    recipient_name: names[1],
    created_at,
    confirmedAt: isPending ? null : created_at,
  }
  state.ledgerPayments.set(payment.id, payment)
}

export function plantLedger(state: State) {
  const add = (minutesAgo: number, deal: Deal) => addToLedger(state, ago(minutesAgo), deal)
  add(60 * days, { names: ['Виктор Саар', 'Нина Коваль'], amount: 1500 })
  add(20 * days, { names: ['Светлана Мороз', 'Роман Лис'], amount: 640.5, method: 'cash' })
  add(3 * days, { names: ['=^_^= Катя', 'Михаил Новак'], amount: 899.9 })
  add(0, { names: ['Юрий Гайдук', 'Александра Райт'], amount: 2300, method: 'cash' })
  add(1 * days, { names: ['Ян Шевчук', 'Екатерина Юшко'], amount: 750.25, isPending: true })
  add(5 * hours, { names: ['Нина Коваль', 'Роман Лис'], amount: 500, confirmed: 'payer', isPending: true })
}
