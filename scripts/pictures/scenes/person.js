import { mix } from '../shared.js'
import { dark, standAt } from './stage.js'

/**
 * A person who faces x. Hands: [ahead, aside, height] in metres, left and right.
 * @param {object} person
 * @param {number} [person.lean] how far the shoulders are ahead of the hips
 * @param {number} [person.stride] half a step
 */
export function person(
  stage,
  {
    x,
    y,
    deg = 0,
    hands,
    lean = 0,
    stride = 0.1,
    crouch,
    coat,
    canister,
    legs = '#2a3750',
    hair = '#3b2a1d',
    long,
    hat,
    scarf,
    vest,
    lit = 0.9,
  },
) {
  const size = 1.18 // a little larger than life, to be read from above
  const stand = standAt(x, y, deg)
  const here = place => stand(place.map(value => value * size))
  const balls = list => list.map(([ahead, aside, z, radius]) => [...here([ahead, aside, z]), radius * size])
  const skin = '#e3b48f'
  const hip = crouch ? 0.46 : 0.86
  const neck = crouch ? 0.98 : 1.4 - lean * 0.35
  if (crouch) lean += 0.22
  const parts = []
  const part = (list, colour, lift = 0) => {
    const all = balls(list)
    parts.push({
      all,
      colour,
      order: all.reduce((sum, ball) => sum + stage.depth(ball), 0) / all.length + lift,
    })
  }
  for (const way of [-1, 1]) {
    const foot = crouch ? way * 0.12 - 0.04 : way * stride
    const knee = crouch ? [0.3, way * 0.17, 0.46, 0.085] : [foot * 0.5 + 0.03, way * 0.1, 0.46, 0.075]
    part(
      [
        [foot - 0.03, way * 0.11, 0.05, 0.055],
        [foot + 0.14, way * 0.12, 0.045, 0.05],
      ],
      '#141b2a',
    )
    part([[0, way * 0.09, hip, 0.1], knee], legs)
    part([knee, [foot, way * 0.11, 0.1, 0.058]], mix(legs, '#ffffff', way > 0 ? 0.06 : 0))
  }
  const shoulders = [-1, 1].map(way => [lean, way * 0.145, neck - 0.04, 0.09])
  const trunk = [...shoulders, ...[-1, 1].map(way => [0, way * 0.09, hip - (crouch ? 0 : 0.08), 0.13])]
  part(trunk, coat, 0.12)
  part(
    [
      [lean, 0.13, neck, 0.06],
      [lean * 0.5, 0.14, (neck + hip) / 2, 0.09],
      [0.03, 0.1, hip, 0.09],
    ],
    mix(coat, '#ffffff', 0.16),
    0.13,
  )
  if (vest) {
    part(
      trunk.map(([a, b, z, r]) => [a, b * 0.95, z * 0.99, r + 0.012]),
      vest,
      0.14,
    )
    part(
      [
        [lean * 0.5 - 0.12, -0.12, (neck + hip) / 2, 0.03],
        [lean * 0.5 - 0.12, 0.12, (neck + hip) / 2, 0.03],
      ],
      '#fff6d6',
      0.15,
    )
  }
  const rest = [-1, 1].map(way => [lean * 0.6 + 0.05, way * 0.25, hip])
  ;(hands ?? rest).forEach((hand, i) => {
    const way = i ? 1 : -1
    const shoulder = [lean, way * 0.2, neck - 0.04]
    const elbow = shoulder.map((value, axis) => (value + hand[axis]) / 2)
    elbow[1] += way * 0.07
    elbow[2] -= hand[2] > neck ? -0.04 : 0.08
    part(
      [
        [...shoulder, 0.07],
        [...elbow, 0.058],
      ],
      mix(coat, '#ffffff', 0.1),
      0.15,
    )
    part(
      [
        [...elbow, 0.058],
        [...hand, 0.048],
      ],
      mix(coat, '#ffffff', 0.1),
      0.17,
    )
    part([[...hand, 0.055]], skin, 0.2)
  })
  const head = [lean * 1.25 + 0.04, 0, neck + 0.22]
  const [front, , crown] = head
  if (scarf)
    part(
      [
        [front - 0.02, -0.05, crown - 0.17, 0.085],
        [front - 0.02, 0.05, crown - 0.17, 0.085],
      ],
      scarf,
      0.3,
    )
  part(
    [
      [front, 0, crown, 0.105],
      [front + 0.03, 0, crown - 0.05, 0.08],
    ],
    skin,
    0.35,
  )
  part(
    [[front - 0.03, 0, crown + 0.035, 0.118], ...(long ? [[front - 0.11, 0, crown - 0.24, 0.08]] : [])],
    hat ?? hair,
    0.4,
  )
  if (hat) part([[front - 0.03, 0, crown + 0.16, 0.05]], mix(hat, '#ffffff', 0.4), 0.5)
  if (canister) {
    const [a, b, z] = canister.at
    part(
      [-0.13, 0.13].flatMap(way => [
        [a + way, b, z - 0.1, 0.09],
        [a + way, b, z - 0.38, 0.09],
      ]),
      canister.colour,
      0.3,
    )
  }

  const limbs = parts
    .filter(({ all }) => all.length > 1)
    .map(({ all }) => [all[0], all.at(-1)].map(ball => stage.shadowOf(ball)))
  stage.lines(
    [...limbs, [here([0, 0]), stage.shadowOf(here(head))]],
    dark,
    0.2,
    `opacity="${stage.night ? 0.7 : 0.3}"`,
  )
  for (const { all, colour } of parts.sort((a, b) => a.order - b.order))
    stage.body(all, stage.tone(colour, lit))
  return here
}
