import type { Capability } from './capabilityRegistry'
import type { OperationClass } from './operationPolicy'

/* An action in a car, from what is asked for to what has come of it. */

export type ActionValues = Readonly<Record<string, unknown>>

/** What an action would change, as the car was when it was asked. */
interface ActionDescription {
  actionDefinitionId: string
  current: ActionValues
  proposed: ActionValues
  /** What it can be put back to; null where nothing can be. */
  rollback: ActionValues | null
}

/** Carries actions out in a car. */
export interface VehicleExecutor {
  /** Throws `invalid_arguments` or `unknown_action_definition`. */
  validateArguments(definitionId: string, given?: unknown): ActionValues
  readConditions(): Promise<{ stationary: boolean; batteryVoltage: number }>
  describe(definitionId: string, values: ActionValues): Promise<ActionDescription>
  /** Fails when it is stopped before anything has changed. */
  execute(definitionId: string, values: ActionValues, stop?: AbortSignal): Promise<unknown>
  /** Whether the car says that it is as it was asked to be. When it is stopped, it says so at once. */
  readBack(definitionId: string, values: ActionValues, stop?: AbortSignal): Promise<boolean>
}

/** What somebody asserts when they have an action carried out. */
export interface ActionContext {
  explicitUserRequest?: boolean
  confirmed?: boolean
  strongConfirmation?: boolean
  serviceMode?: boolean
  stablePower?: boolean
  recoveryPrepared?: boolean
}

export interface PreparedAction {
  id: string
  capabilityId: string
  actionDefinitionId: string
  kind: Capability['kind']
  operationClass: OperationClass
  arguments: ActionValues
  source: string
  confirmationPolicy: Capability['confirmationPolicy']
  requiresConfirmation: boolean
  strongConfirmation: boolean
  verificationRequired: boolean
  preconditionsSatisfied: boolean
  warnings: readonly string[]
  description: ActionDescription
  createdAt: number
  expiresAt: number
}

export interface ActionExecution {
  id: string
  preparedId: string
  capabilityId: string
  state: 'running' | 'succeeded' | 'failed'
  /** Null until the car has been asked. */
  verified: boolean | null
}

export interface ActionAuditEntry {
  at: number
  event: 'prepared' | 'authorized' | 'denied' | 'succeeded' | 'failed'
  capabilityId: string
  source: string | null
  reason?: string
  verified?: boolean | null
}
