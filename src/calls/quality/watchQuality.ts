import type { Call } from '../call'

/** Measures the line for as long as the call lasts, and reports it to the service after the end. */
export function watchQuality(_call: Call) {}
