import { locationFreshnessRejection } from './locationUsagePolicy'

const FORGED: unknown[] = ['spoofed', 'warning-threshold']

/** Whether a position is held to be forged, by whatever name the service says so. */
export const isForged = (position: unknown) => FORGED.includes(locationFreshnessRejection(position))
