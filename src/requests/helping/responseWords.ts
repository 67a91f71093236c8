import { getResponseStatusName, getStatusName } from '../requestWords'
import t from './helpingTexts'
import type { MyResponse } from './myResponsesContract'
import { dueStep, isHelpOver } from './responseSteps'

/* How an offer stands, in a line of the list. Whoever lives on it looks there for those who still owe them money. */

/** What it waits for from its helper; null while it is somebody else's turn. */
export function dueText(response: MyResponse): string | null {
  const due = dueStep(response)
  return due && t(due === 'rate' && response.payment_confirmed ? 'due.paidAndRate' : `due.${due}`)
}

/** Where it stands when it waits for nothing from its helper, and the status whose sign goes with that. */
export function standingOf(response: MyResponse): { status: string; text: string } {
  const { status, helpRequest, payment_confirmed } = response
  if (payment_confirmed) return { status: 'completed', text: t('paymentConfirmed') }
  if (isHelpOver(response)) return { status: helpRequest.status, text: getStatusName(helpRequest.status) }
  if (status === 'accepted') return { status: 'pending_acceptance', text: t('awaitingCompletion') }
  return { status, text: getResponseStatusName(status) }
}
