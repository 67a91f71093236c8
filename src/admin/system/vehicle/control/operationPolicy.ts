/*
 * Sorts operations into classes by the harm they can do and decides from a class and some stated
 * facts whether one may go ahead. A table gives each capability kind its class; the decision takes
 * the class as a plain string, settles reads and safety-critical work without looking at the
 * facts, then applies the shared checks before those of the class. Each answer carries a reason
 * code, for refusals as well as permissions.
 */
import type { CapabilityKind } from './capabilityRegistry'

/** How much harm an operation can do, the least first. */
export const OperationClass = {
  READ_STANDARD: 'R0',
  READ_ENHANCED: 'R1',
  ACTION_LOW_RISK: 'A1',
  ACTION_COMFORT: 'A2',
  CONFIGURATION: 'C2',
  SERVICE_ACTION: 'S3',
  CALIBRATION: 'C4',
  PROGRAMMING: 'P',
  SAFETY_CRITICAL: 'X',
} as const
export type OperationClass = (typeof OperationClass)[keyof typeof OperationClass]

/**
 * The Record type makes the compiler ask for a class as soon as a new kind is added.
 */
export const operationClassByKind: Record<CapabilityKind, OperationClass> = {
  read: OperationClass.READ_STANDARD,
  comfort: OperationClass.ACTION_COMFORT,
  configuration: OperationClass.CONFIGURATION,
  service: OperationClass.SERVICE_ACTION,
  calibration: OperationClass.CALIBRATION,
}

/** What holds when somebody wants to carry out an operation. */
export interface OperationFacts {
  explicitRequest: boolean
  confirmed: boolean
  profileVerified: boolean
  stationary: boolean
  serviceMode: boolean
  stablePower: boolean
  recoveryPrepared: boolean
}

const READS: string[] = [OperationClass.READ_STANDARD, OperationClass.READ_ENHANCED]

const allow = (reason: string) => ({ allowed: true, reason })
const deny = (reason: string) => ({ allowed: false, reason })

/** Whether an operation may be carried out, and why. */
export function decideOperation(operationClass: string, facts: OperationFacts) {
  const isInService = facts.confirmed && facts.serviceMode

  if (READS.includes(operationClass)) return allow('read_only')
  // Stands before the checks of the facts, so that no combination of them can permit it.
  if (operationClass === OperationClass.SAFETY_CRITICAL) return deny('motion_critical_excluded')
  // The first unmet condition names the reason: with neither a verified profile nor a request, the
  // answer is profile_not_verified.
  if (!facts.profileVerified) return deny('profile_not_verified')
  if (!facts.explicitRequest) return deny('explicit_request_required')

  switch (operationClass) {
    case OperationClass.ACTION_LOW_RISK:
    case OperationClass.ACTION_COMFORT:
      return allow('comfort_authorized')
    case OperationClass.CONFIGURATION:
      if (!facts.stationary) return deny('stationary_required')
      return facts.confirmed ? allow('configuration_authorized') : deny('confirmation_required')
    case OperationClass.SERVICE_ACTION:
      // One reason covers three conditions here: a moving car, a missing confirmation and service
      // mode being off all read the same.
      return facts.stationary && isInService
        ? allow('service_authorized')
        : deny('service_conditions_required')
    case OperationClass.CALIBRATION:
    case OperationClass.PROGRAMMING:
      // From here on all seven facts must hold; a permitted calibration also gets the reason
      // programming_authorized.
      if (!facts.stationary) return deny('stationary_required')
      return isInService && facts.stablePower && facts.recoveryPrepared
        ? allow('programming_authorized')
        : deny('programming_conditions_required')
    default:
      // The class is any string, so a value that no case knows ends in a refusal.
      return deny('operation_not_authorized')
  }
}
