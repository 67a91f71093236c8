import type { Call } from '../call'

/** Rings for as long as the call is offered. */
export function startIncomingAlert(_call: Call) {}

/** The tone for who waits, for as long as it rings at the other end. */
export function startRingback(_call: Call) {}
