import * as v from 'valibot'
import type { Lane } from '../route'

/** The arrows that lanes have, and by how many degrees each is turned from straight ahead. */
const ANGLES = new Map([
  ['uturn', 180],
  ['sharp-left', -135],
  ['left', -90],
  ['slight-left', -45],
  ['straight', 0],
  ['slight-right', 45],
  ['right', 90],
  ['sharp-right', 135],
])

/** For signs that turn one and the same arrow. */
export const laneArrowAngle = (arrow: string): number => ANGLES.get(arrow) ?? 0

function readLane({ valid, indications }: { valid?: unknown; indications?: unknown[] }): Lane {
  const names = (indications ?? []).map(name => (name === 'none' ? 'straight' : `${name}`.replace(' ', '-')))
  const arrows = [...new Set(names)].filter(name => ANGLES.has(name))
  return { valid: valid === true, arrows: arrows.length ? arrows : ['straight'] }
}

const lane = v.object({
  valid: v.optional(v.unknown()),
  indications: v.fallback(v.optional(v.array(v.unknown())), undefined),
})

/** The lanes at a crossing, where there is a choice and one of them is right. */
export const Lanes = v.pipe(
  v.array(v.pipe(lane, v.transform(readLane))),
  v.minLength(2),
  v.maxLength(12),
  v.check(lanes => lanes.some(({ valid }) => valid)),
)
