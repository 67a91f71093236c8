import { codedError } from '@/lib/codedError'
import { asRecord, isRecord } from '@/lib/unknown'

/* What a car can be asked to do is told as data. Only what has been tried on such a car may be offered. */

const KINDS = ['read', 'comfort', 'configuration', 'service', 'calibration'] as const
const AVAILABILITIES = [
  'supported',
  'unsupported',
  'restricted',
  'unverified',
  'temporarily_unavailable',
] as const
const VALIDATION_STATUSES = [
  'DECLARED',
  'LAB_VERIFIED',
  'VEHICLE_VERIFIED',
  'RESTRICTED',
  'DISABLED',
] as const
const CONFIRMATION_POLICIES = ['none', 'explicit_command', 'confirm', 'strong_confirm'] as const
const VERIFICATION_POLICIES = ['none', 'best_effort', 'required'] as const

export type CapabilityKind = (typeof KINDS)[number]

/** A row as it is written for a car. */
export interface CapabilityRow {
  capability_id: string
  kind: CapabilityKind
  availability: (typeof AVAILABILITIES)[number]
  validation_status: (typeof VALIDATION_STATUSES)[number]
  action_definition_id?: string
  confirmation_policy?: (typeof CONFIRMATION_POLICIES)[number]
  verification_policy?: (typeof VERIFICATION_POLICIES)[number]
  requires_stationary?: boolean
  domain?: string
  provenance?: string
  arguments?: object
}

export interface CapabilityPack {
  vehicle_id: string
  capabilities: readonly CapabilityRow[]
}

export type Capability = ReturnType<typeof toCapability>

const toCapability = (row: CapabilityRow) =>
  Object.freeze({
    id: row.capability_id,
    kind: row.kind,
    availability: row.availability,
    validationStatus: row.validation_status,
    actionDefinitionId: row.action_definition_id ?? null,
    requiresStationary: row.requires_stationary === true,
    confirmationPolicy: row.confirmation_policy ?? 'none',
    verificationPolicy: row.verification_policy ?? 'none',
    provenance: row.provenance ?? null,
    domain: typeof row.domain === 'string' ? row.domain : null,
    arguments: Object.freeze({ ...row.arguments }),
  })

export function isCapabilityOffered(capability: Capability): boolean {
  const { kind, availability, validationStatus, actionDefinitionId } = capability
  const isTried = validationStatus === 'LAB_VERIFIED' || validationStatus === 'VEHICLE_VERIFIED'
  return availability === 'supported' && (kind === 'read' || (isTried && Boolean(actionDefinitionId)))
}

const isFilled = (value: unknown) => typeof value === 'string' && value !== ''
const isOneOf = (values: readonly unknown[], value: unknown) => values.includes(value)

function rowProblems(row: unknown, isKnown: (id: string) => boolean): string[] {
  if (!isRecord(row)) return ['not_object']
  const id = row.capability_id
  const isNamed = typeof id === 'string' && /^[a-z0-9_.-]+$/.test(id)
  const changesSomething = row.kind !== 'read'
  const { confirmation_policy: confirmation = 'none', verification_policy: verification = 'none' } = row

  const problems = {
    capability_id: !isNamed,
    duplicate: isNamed && isKnown(id),
    kind: !isOneOf(KINDS, row.kind),
    availability: !isOneOf(AVAILABILITIES, row.availability),
    validation_status: !isOneOf(VALIDATION_STATUSES, row.validation_status),
    confirmation_policy: !isOneOf(CONFIRMATION_POLICIES, confirmation),
    verification_policy: !isOneOf(VERIFICATION_POLICIES, verification),
    requires_stationary: !isOneOf([undefined, true, false], row.requires_stationary),
    action_definition_id: changesSomething && !isFilled(row.action_definition_id),
    confirmation_for_state_change: changesSomething && confirmation === 'none',
  }
  return Object.entries(problems).flatMap(([problem, isThere]) => (isThere ? [problem] : []))
}

function packProblems(pack: unknown): string[] {
  if (!isRecord(pack)) return ['pack_not_object']
  const { vehicle_id: vehicleId, capabilities } = pack
  const problems = isFilled(vehicleId) ? [] : ['vehicle_id_required']
  if (!Array.isArray(capabilities)) return [...problems, 'capabilities_required']

  const ids = capabilities.map(row => asRecord(row).capability_id)
  const found = capabilities.map((row, index) =>
    rowProblems(row, id => ids.indexOf(id) < index).map(problem => `capabilities[${index}]:${problem}`),
  )
  return [...problems, ...found.flat()]
}

/** Refuses a pack as a whole and names all that is wrong with it. */
export function createCapabilityRegistry(pack: CapabilityPack) {
  const problems = packProblems(pack)
  if (problems.length) throw new TypeError(`Invalid capability pack: ${problems.join(', ')}`)
  const capabilities = pack.capabilities.map(toCapability)

  return Object.freeze({
    vehicleId: pack.vehicle_id,
    list: () => [...capabilities],
    offered: () => capabilities.filter(isCapabilityOffered),
    get(id: string): Capability {
      const capability = capabilities.find(other => other.id === id)
      if (!capability) throw codedError('capability_unknown', 'Unknown capability')
      return capability
    },
  })
}
export type CapabilityRegistry = ReturnType<typeof createCapabilityRegistry>
