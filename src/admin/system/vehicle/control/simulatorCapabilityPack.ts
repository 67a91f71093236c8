/*
 * Lists what the simulated car can be asked to do, as rows of a capability pack. Two builders fill
 * in the common fields: one for comfort actions, and one that starts from the first and tightens
 * it for changes that last. Overrides are spread last in both, so a row can replace any default,
 * the stricter ones included.
 */
import type { CapabilityPack, CapabilityRow } from './capabilityRegistry'

/**
 * Without as const these would widen to string and no longer fit narrower literal types in a row.
 */
const TRIED = { availability: 'supported', validation_status: 'LAB_VERIFIED' } as const
const SIMULATOR = 'Kivrel simulator'

/** What somebody asks for and can take back at once. */
const comfort = (domain: string, id: string, row: Partial<CapabilityRow> = {}): CapabilityRow => ({
  capability_id: id,
  kind: 'comfort',
  domain,
  ...TRIED,
  action_definition_id: `sim.${id}`,
  confirmation_policy: 'explicit_command',
  verification_policy: 'required',
  provenance: SIMULATOR,
  ...row,
})

/** What stays changed in the car: it has to stand. */
const lasting = (
  kind: 'configuration' | 'service' | 'calibration',
  domain: string,
  id: string,
  row: Partial<CapabilityRow> = {},
): CapabilityRow => ({
  ...comfort(domain, id),
  kind,
  requires_stationary: true,
  confirmation_policy: kind === 'configuration' ? 'confirm' : 'strong_confirm',
  ...row,
})

/**
 * The oil interval row, for example, becomes sim.service.reset_oil_interval with strong_confirm
 * and a stationary car. Seat heating stays supported although it is merely DECLARED, while the
 * running lights are restricted in both fields; availability and validation status are separate
 * facts.
 */
export const SIMULATOR_CAPABILITY_PACK: CapabilityPack = {
  vehicle_id: 'sim-vesta-2021',
  capabilities: [
    comfort('windows', 'windows.close_all'),
    comfort('windows', 'windows.open_all'),
    comfort('locks', 'locks.lock_all'),
    comfort('locks', 'locks.unlock_all', { confirmation_policy: 'confirm' }),
    comfort('climate', 'hvac.set_temperature', { arguments: { celsius: { min: 16, max: 28, step: 0.5 } } }),
    comfort('mirrors', 'mirrors.fold', { verification_policy: 'best_effort' }),
    lasting('configuration', 'body', 'config.fold_mirrors_on_lock', {
      arguments: { enabled: { type: 'boolean' } },
    }),
    lasting('service', 'maintenance', 'service.reset_oil_interval'),
    lasting('calibration', 'powertrain', 'calibration.apply_profile', {
      provenance: 'Kivrel simulator (fake profiles)',
      arguments: { profile: { enum: ['stock', 'eco-2026a', 'sport-2026a'] } },
    }),
    comfort('seats', 'seats.heat_driver', {
      validation_status: 'DECLARED',
      provenance: 'imported description, not tested',
    }),
    lasting('configuration', 'lighting', 'config.daytime_running_lights', {
      availability: 'restricted',
      validation_status: 'RESTRICTED',
      provenance: 'blocked by security gateway',
    }),
  ],
}
