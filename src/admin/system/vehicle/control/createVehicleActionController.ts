/*
 * Leads a change to the car through three calls that must come in order: `prepare` records what
 * would be done, `authorize` checks the guards against the car as it is now and issues a token,
 * and `execute` trades that token for one run. Preparations, tokens and executions are kept in
 * maps by id for the life of the controller, and the state of a preparation decides whether it can
 * still be used. Refusals are thrown as coded errors, while a run that goes wrong ends as an
 * execution with the state 'failed'. Preparing, allowing, denying by policy and finishing each add
 * an entry to the log.
 */
import { codedError } from '@/lib/codedError'
import { randomKey } from '@/lib/randomKey'
import { isCapabilityOffered, type CapabilityRegistry } from './capabilityRegistry'
import { decideOperation, operationClassByKind } from './operationPolicy'
import type {
  ActionAuditEntry,
  ActionContext,
  ActionExecution,
  ActionValues,
  PreparedAction,
  VehicleExecutor,
} from './vehicleAction'

/** Least voltage, in volts, at which a control unit may be written to. */
const STABLE_VOLTAGE = 12.4

interface ActionRequest {
  capabilityId: string
  arguments?: ActionValues
  /** Who asks. */
  source?: string
}

interface ExecutionRequest {
  preparedId: string
  token: string
  /** Whoever ends it asks the car to stop. */
  stop?: AbortSignal
}

/**
 * The action is frozen, so its progress is kept beside it. The state goes from 'prepared' to
 * 'running' and then to 'succeeded' or 'failed', never back, which is why an action that failed
 * has to be prepared anew.
 */
interface Preparation {
  action: PreparedAction
  state: 'prepared' | ActionExecution['state']
}

interface ControllerOptions {
  registry: CapabilityRegistry
  executor: VehicleExecutor
  now?: () => number
  randomId?: () => string
  tokenTtlMs?: number
  preparedTtlMs?: number
}

/**
 * The only way to change something in a car: an action is prepared, then allowed, which gives a token for one use,
 * then carried out. Times are in milliseconds.
 */
export function createVehicleActionController({
  registry,
  executor,
  now = Date.now,
  randomId = () => randomKey(''),
  tokenTtlMs = 60_000,
  preparedTtlMs = 120_000,
}: ControllerOptions) {
  if (!registry || !executor) throw new TypeError('registry and executor are required')

  const preparations = new Map<string, Preparation>()
  // A used token stays here, so that using it again is answered with `token_used` and not with
  // `token_invalid`.
  const tokens = new Map<string, { preparedId: string; expiresAt: number; used: boolean }>()
  const executions = new Map<string, ActionExecution>()
  const log: ActionAuditEntry[] = []

  function write(
    event: ActionAuditEntry['event'],
    { capabilityId, source }: PreparedAction,
    more?: Pick<ActionAuditEntry, 'reason' | 'verified'>,
  ) {
    log.push(Object.freeze({ at: now(), event, capabilityId, source, ...more }))
  }

  function findPreparation(id: string) {
    const preparation = preparations.get(id)
    if (!preparation) throw codedError('prepared_unknown')
    return preparation
  }

  async function prepare({ capabilityId, arguments: given = {}, source = 'manual-ui' }: ActionRequest) {
    const capability = registry.get(capabilityId)
    const { kind, actionDefinitionId, confirmationPolicy } = capability
    // The order decides which code the caller gets: a capability that is both restricted and not
    // validated counts as unavailable. The executor isn't asked before all three checks have
    // passed.
    if (kind === 'read') throw codedError('read_is_not_an_action')
    if (capability.availability !== 'supported') throw codedError('capability_unavailable')
    if (!actionDefinitionId || !isCapabilityOffered(capability)) throw codedError('capability_not_validated')

    const values = executor.validateArguments(actionDefinitionId, given)
    const { stationary } = await executor.readConditions()
    const description = await executor.describe(actionDefinitionId, values)
    // Only a warning at this point, since the car may have stopped by the time of `authorize`,
    // which reads the conditions again.
    const preconditionsSatisfied = !capability.requiresStationary || stationary === true
    // Taken after the car has answered, so waiting for it doesn't shorten the life of the
    // preparation.
    const createdAt = now()

    // Keeps the checked values as a frozen copy: what is described here is what `execute` hands to
    // the car later.
    const action: PreparedAction = Object.freeze({
      id: randomId(),
      capabilityId,
      actionDefinitionId,
      kind,
      operationClass: operationClassByKind[kind],
      arguments: Object.freeze({ ...values }),
      source,
      confirmationPolicy,
      requiresConfirmation: ['confirm', 'strong_confirm'].includes(confirmationPolicy),
      strongConfirmation: confirmationPolicy === 'strong_confirm',
      verificationRequired: capability.verificationPolicy === 'required',
      preconditionsSatisfied,
      warnings: Object.freeze(preconditionsSatisfied ? [] : ['stationary_required']),
      description,
      createdAt,
      expiresAt: createdAt + preparedTtlMs,
    })
    preparations.set(action.id, { action, state: 'prepared' })
    write('prepared', action)
    return action
  }

  /** Which guard doesn't hold now, or null. */
  async function findObjection(action: PreparedAction, context: ActionContext) {
    // `decideOperation` isn't told of strong confirmation, so it is checked here, before the car
    // is asked for anything.
    if (action.strongConfirmation && context.strongConfirmation !== true)
      return 'strong_confirmation_required'

    const conditions = await executor.readConditions()
    // Read anew, because the registry may have stopped offering the capability since it was
    // prepared.
    const capability = registry.get(action.capabilityId)
    const stationary = conditions.stationary === true
    const confirmed = !action.requiresConfirmation || context.confirmed === true
    // Each fact is true only for an exact true; something merely truthy counts as missing. Stable
    // power needs both the measured voltage, where 12.4 is enough and 12.3 isn't, and the word of
    // the user.
    const { allowed, reason } = decideOperation(action.operationClass, {
      explicitRequest: context.explicitUserRequest === true,
      confirmed,
      profileVerified: isCapabilityOffered(capability),
      stationary,
      serviceMode: context.serviceMode === true,
      stablePower: conditions.batteryVoltage >= STABLE_VOLTAGE && context.stablePower === true,
      recoveryPrepared: context.recoveryPrepared === true,
    })
    if (!allowed) return reason
    // What a car declares for an action holds for every class, also where the class asks for less.
    if (capability.requiresStationary && !stationary) return 'stationary_required'
    // Some classes are allowed without confirmation, as comfort is, so what the capability itself
    // demands is enforced here.
    return confirmed ? null : 'confirmation_required'
  }

  async function authorize({ preparedId, context = {} }: { preparedId: string; context?: ActionContext }) {
    const { action, state } = findPreparation(preparedId)
    // State before age: an action already carried out answers `prepared_not_pending`, however old
    // it is.
    if (state !== 'prepared') throw codedError('prepared_not_pending')
    if (now() > action.expiresAt) throw codedError('prepared_expired')

    const reason = await findObjection(action, context)
    // The preparation keeps its state, so the caller can try again with the same id once the guard
    // holds.
    if (reason) {
      write('denied', action, { reason })
      throw codedError('policy_denied', 'policy_denied', { reason })
    }
    // The life of the token starts now and may outlast the preparation: allowed at the last
    // moment, it is still good for the full `tokenTtlMs`.
    const authorization = Object.freeze({ token: randomId(), expiresAt: now() + tokenTtlMs })
    tokens.set(authorization.token, { preparedId, expiresAt: authorization.expiresAt, used: false })
    write('authorized', action)
    return authorization
  }

  /** Whether it is done, as far as the car has to confirm it. */
  async function carryOut(action: PreparedAction, execution: ActionExecution, stop?: AbortSignal) {
    const { actionDefinitionId, arguments: values } = action
    try {
      await executor.execute(actionDefinitionId, values, stop)
      // Asked only after the car has acted, so the policy of that moment counts.
      const { verificationPolicy } = registry.get(action.capabilityId)
      if (verificationPolicy !== 'none')
        execution.verified = await executor.readBack(actionDefinitionId, values, stop)
      // With a policy that isn't 'required', an answer of false is kept in `verified` and the
      // action still counts as done.
      return verificationPolicy !== 'required' || execution.verified === true
    } catch {
      // An error while acting, a stop and an error while reading back all end here. `verified`
      // keeps its null then, which tells an unanswered question from a denial.
      return false
    }
  }

  /** Doesn't look at the car again: call it right after `authorize`. */
  async function execute({ preparedId, token, stop }: ExecutionRequest) {
    const preparation = findPreparation(preparedId)
    const permission = tokens.get(token)
    // An unknown token and one that belongs to another preparation get the same answer.
    if (permission?.preparedId !== preparedId) throw codedError('token_invalid')
    if (permission.used) throw codedError('token_used')
    if (now() > permission.expiresAt) throw codedError('token_expired')
    // Needed besides `used`, as a second token for the same preparation may still be unused.
    if (preparation.state !== 'prepared') throw codedError('prepared_not_pending')

    // There is no await between the checks and these two lines, so of two calls at the same time
    // only one gets through. An await put in between would let the car act twice.
    permission.used = true
    preparation.state = 'running'
    const { action } = preparation
    const { capabilityId } = action
    const execution: ActionExecution = {
      id: randomId(),
      preparedId,
      capabilityId,
      state: 'running',
      verified: null,
    }
    // Entered before the car acts, so `status` can already tell of a running execution. The object
    // is changed later, which is why callers are given frozen copies.
    executions.set(execution.id, execution)
    const state = (await carryOut(action, execution, stop)) ? 'succeeded' : 'failed'
    // `carryOut` catches its errors, so this line is reached after a failure too and the
    // preparation doesn't stay 'running'.
    execution.state = preparation.state = state
    write(state, action, { verified: execution.verified })
    return Object.freeze({ ...execution })
  }

  return Object.freeze({
    offered: () => registry.offered().filter(({ kind }) => kind !== 'read'),
    prepare,
    authorize,
    execute,
    status(executionId: string) {
      const execution = executions.get(executionId)
      return execution ? Object.freeze({ ...execution }) : null
    },
    /** The oldest first. */
    auditLog: () => [...log],
  })
}
export type VehicleActionController = ReturnType<typeof createVehicleActionController>
