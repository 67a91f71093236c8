/*
 * Pins down which facts a class of operation needs and which reason is given when they are
 * missing. A row names a class, the facts and the whole decision, so a right refusal with a wrong
 * reason fails as well. The facts are built from two ends: `without` takes some away from all,
 * which shows what is needed, and `only` adds some to none, which shows what is enough.
 */
import { expect, it } from 'vitest'
import { decideOperation, type OperationFacts } from './operationPolicy'

const all: OperationFacts = {
  explicitRequest: true,
  confirmed: true,
  profileVerified: true,
  stationary: true,
  serviceMode: true,
  stablePower: true,
  recoveryPrepared: true,
}
/**
 * Built from the keys of `all`, so a new fact is false here without further work. The cast is
 * needed because `Object.fromEntries` loses the names.
 */
const none = Object.fromEntries(Object.keys(all).map(name => [name, false])) as unknown as OperationFacts

/** All holds except these. */
const without = (...names: (keyof OperationFacts)[]) => ({
  ...all,
  ...Object.fromEntries(names.map(name => [name, false])),
})
/**
 * An allowed row made with this proves that the other facts aren't asked for.
 */
const only = (...names: (keyof OperationFacts)[]) => ({
  ...none,
  ...Object.fromEntries(names.map(name => [name, true])),
})

// Rows that lack two facts fix the order of the checks: A2 without a verified profile and a
// request names the profile first, and C2 that is neither stationary nor confirmed names the first
// of these. C4 and P share the same six rows. An unknown class is refused even if all holds.
it.each([
  ['R0', none, true, 'read_only'],
  ['R1', none, true, 'read_only'],
  ['X', all, false, 'motion_critical_excluded'],
  ['A2', without('profileVerified', 'explicitRequest'), false, 'profile_not_verified'],
  ['A2', without('explicitRequest'), false, 'explicit_request_required'],
  ['A1', only('profileVerified', 'explicitRequest'), true, 'comfort_authorized'],
  ['A2', only('profileVerified', 'explicitRequest'), true, 'comfort_authorized'],
  ['C2', without('stationary', 'confirmed'), false, 'stationary_required'],
  ['C2', without('confirmed'), false, 'confirmation_required'],
  ['C2', without('serviceMode', 'stablePower', 'recoveryPrepared'), true, 'configuration_authorized'],
  ['S3', without('stationary'), false, 'service_conditions_required'],
  ['S3', without('confirmed'), false, 'service_conditions_required'],
  ['S3', without('serviceMode'), false, 'service_conditions_required'],
  ['S3', without('stablePower', 'recoveryPrepared'), true, 'service_authorized'],
  ...['C4', 'P'].flatMap(programming => [
    [programming, without('stationary', 'confirmed'), false, 'stationary_required'] as const,
    [programming, without('confirmed'), false, 'programming_conditions_required'] as const,
    [programming, without('serviceMode'), false, 'programming_conditions_required'] as const,
    [programming, without('stablePower'), false, 'programming_conditions_required'] as const,
    [programming, without('recoveryPrepared'), false, 'programming_conditions_required'] as const,
    [programming, all, true, 'programming_authorized'] as const,
  ]),
  ['Z9', all, false, 'operation_not_authorized'],
] as const)('%s with %j: allowed %s, %s', (operationClass, facts, allowed, reason) =>
  expect(decideOperation(operationClass, facts)).toEqual({ allowed, reason }),
)
