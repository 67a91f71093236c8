import { mix } from '../shared.js'
import { dark, standAt, turnAround } from './stage.js'

/** Colours of a car: flanks, shoulders, top, light on the roof. */
export const paint = {
  blue: ['#1b45b4', '#1d4ed8', '#2563eb', '#4a80f5'],
  white: ['#a3b1c5', '#cfd9e6', '#eef2f7', '#ffffff'],
  sand: ['#a88a5f', '#cfb68e', '#e3cfae', '#f0e4d2'],
  red: ['#7d2028', '#9c2a31', '#b9383d', '#cb5053'],
  green: ['#28564a', '#326a5a', '#43806f', '#589583'],
  slate: ['#3a4a66', '#52637f', '#687a97', '#7d8fab'],
}

/** A rounded plan from tail to nose at the height z. */
const plan = (tail, nose, halfWidth, z, roundness = 3.4) =>
  turnAround(56, (cos, sin) => [
    (tail + nose) / 2 + ((nose - tail) / 2) * Math.sign(cos) * Math.abs(cos) ** (2 / roundness),
    halfWidth * Math.sign(sin) * Math.abs(sin) ** (2 / (roundness + 0.8)),
    z,
  ])

const cabins = {
  sedan: { glass: [-1.72, 0.98], roof: [-1.06, 0.12], height: 1.42 },
  hatch: { glass: [-1.98, 0.98], roof: [-1.55, 0.14], height: 1.5 },
  suv: { glass: [-2.02, 0.9], roof: [-1.74, 0.1], height: 1.7 },
}

/**
 * @param {object} car
 * @param {number} [car.lit] how much light falls on it at night
 * @param {boolean} [car.open] the bonnet stands open
 * @param {string} [car.snow] what lies on the roof
 */
export function car(stage, { x, y, deg = 0, colours, kind = 'sedan', lamps, hazard, open, snow, lit = 0 }) {
  const { glass, roof, height } = cabins[kind]
  const here = standAt(x, y, deg)
  const lift = kind === 'suv' ? 0.1 : 0
  const level = (...form) => plan(...form).map(here)
  const [flank, shoulder, top, shine] = colours.map(colour => stage.tone(colour, lit))
  const pane = stage.tone('#22304a', lit * 0.4)
  const seam = mix(flank, dark, 0.4)
  const faces = way => {
    const [from, to] = [here([0, 0]), here(way)]
    return stage.depth([to[0] - from[0], to[1] - from[1]]) > 0.06
  }
  const area = (points, colour) => stage.area(points.map(here), colour)
  const line = (points, colour, width) => stage.line(points.map(here), colour, width)

  const sill = level(-2.16, 2.14, 0.86, 0.26 + lift)
  const waist = level(-2.22, 2.22, 0.92, 0.6 + lift)
  const deck = level(-2.1, 2.08, 0.83, 0.9 + lift, 3)
  const windows = level(...glass, 0.77, 0.92 + lift)
  const ceiling = level(...roof, 0.6, height, 4)

  // Its shadow
  const [sx, sy] = stage.night ? [0.15, 0.3] : stage.sun
  const fallen = points => points.map(([px, py, z]) => [px + sx * z, py + sy * z])
  const shadow = [
    [...level(-2.16, 2.14, 0.86, 0), ...fallen(waist), ...fallen(deck)],
    [...fallen(windows), ...fallen(ceiling)],
  ]
  stage.path(
    shadow.map(part => stage.hullOf(part, 1.4)).join(''),
    dark,
    `opacity="${stage.night ? 0.5 : 0.28}"`,
  )

  // Wheels: the tyre below the flank, the arch in it, the disc
  const side = [-1, 1].find(way => faces([0, way]))
  const axles = side ? [-1.36, 1.36] : []
  const wheelPlane = [here([1, 0]).map((value, i) => value - here([0, 0])[i]), [0, 0, 1]]
  const disc = (axle, out, radius, colour) =>
    stage.disc(here([axle, side * out, 0.33]), radius, colour, '', wheelPlane)
  for (const axle of axles) for (const out of [0.66, 0.8]) disc(axle, out, 0.33, '#0a0f1a')
  stage.hull([...sill, ...waist, ...deck], flank)
  for (const axle of axles) {
    const arch = turnAround(16, (cos, sin) => [
      axle + 0.42 * cos,
      side * 0.89,
      Math.max(0.28, 0.36 + 0.42 * sin) + lift * 0.6,
    ])
    stage.hull(arch.map(here), '#0a0f1a')
    disc(axle, 0.83, 0.33, '#1b2334')
    disc(axle, 0.84, 0.21, stage.tone('#b4bfd0', lit * 0.6))
    disc(axle, 0.85, 0.07, '#2b374d')
  }

  // Doors
  if (side) {
    for (const door of [0.78, -0.28])
      line(
        [
          [door, side * 0.86, 0.92 + lift],
          [door, side * 0.915, 0.62 + lift],
          [door - 0.05, side * 0.88, 0.34 + lift],
        ],
        seam,
        0.018,
      )
    for (const handle of [-0.02, -1.0])
      line(
        [
          [handle, side * 0.91, 0.79 + lift],
          [handle - 0.18, side * 0.91, 0.79 + lift],
        ],
        shine,
        0.035,
      )
  }
  stage.hull([...level(-2.2, 2.2, 0.9, 0.68 + lift), ...deck], shoulder)

  // Nose and tail: a point across the car at a height
  const end = way => (across, z) => {
    const reach = z < 0.6 ? 2.14 + (z - 0.26) * 0.24 : 2.22 - (z - 0.6) * 0.45
    const bend = (1 - Math.min(1, Math.abs(across) / 0.92) ** 4.2) ** (1 / 3.4)
    return [way * reach * bend, across, z + lift]
  }
  const band = (at, half, low, high, colour) => {
    const across = [-1, -0.8, -0.4, 0, 0.4, 0.8, 1].map(part => part * half)
    area([...across.map(a => at(a, low)), ...across.reverse().map(a => at(a, high))], colour)
  }
  const nose = end(1)
  const tail = end(-1)
  if (faces([1, 0])) {
    band(nose, 0.58, 0.32, 0.44, '#0f1728')
    band(nose, 0.38, 0.6, 0.74, '#141d30')
    band(nose, 0.26, 0.47, 0.57, stage.tone('#f8fafc', lit))
  }
  if (faces([-1, 0])) band(tail, 0.27, 0.5, 0.62, stage.tone('#f8fafc', lit))

  stage.hull(deck, top)
  for (const way of [-1, 1]) {
    stage.body(
      [
        [...here([0.8, way * 0.82, 0.9 + lift]), 0.04],
        [...here([0.74, way * 1.02, 1 + lift]), 0.07],
      ],
      shoulder,
    )
    if (!snow && !open)
      line(
        [
          [1.06, way * 0.52, 0.91 + lift],
          [1.86, way * 0.36, 0.9 + lift],
        ],
        shoulder,
        0.025,
      )
  }

  // Glass, the sky in the windscreen, pillars, roof
  stage.hull([...windows, ...ceiling], pane)
  const [back, front] = glass
  const [roofBack, roofFront] = roof
  const low = 0.95 + lift
  area(
    [
      [front - 0.09, -0.5, low],
      [front - 0.05, -0.12, low],
      [roofFront + 0.04, -0.1, height],
      [roofFront + 0.02, -0.4, height],
    ],
    mix(pane, '#9fb8dc', stage.night ? 0.16 : 0.34),
  )
  const pillars = [
    [front - 0.16, roofFront - 0.05, 0.06],
    [(back + front) / 2 - 0.1, (roofBack + roofFront) / 2, 0.07],
    [back + 0.2, roofBack + 0.08, 0.13],
  ]
  for (const way of [-1, 1])
    if (faces([0, way]) || stage.steep < 0.4)
      for (const [foot, head, width] of pillars)
        line(
          [
            [foot, way * 0.71, low],
            [head, way * 0.56, height - 0.02],
          ],
          shoulder,
          width,
        )
  stage.hull(ceiling, snow ?? top)
  if (!snow) stage.hull(level(roofBack + 0.14, roofFront - 0.14, 0.44, height, 4), shine)

  if (snow && !open) stage.hull(level(1.12, 2, 0.72, 0.93 + lift, 3), snow)

  // Lamps
  const lamp = (at, half, z, colour, radius) => {
    for (const way of [-1, 1]) {
      const [inner, outer] = [at(way * (half - 0.12), z), at(way * (half + 0.08), z + 0.03)].map(here)
      const hidden = stage.depth([outer[0] - x, outer[1] - y]) < -1.1 * stage.steep
      if (lamps || !hidden)
        stage.body(
          [inner, outer].map(end => [...end, radius]),
          colour,
        )
    }
  }
  lamp(nose, 0.66, 0.74, lamps ? '#fffbea' : stage.tone('#f4f7fb', 0.5), 0.055)
  lamp(tail, 0.68, 0.76, lamps ? '#ff5a48' : stage.tone('#c92a2a', 0.4), 0.05)
  if (open) {
    stage.hull(level(1.02, 2, 0.7, 0.91 + lift, 3), '#111a2b')
    stage.hull(level(1.25, 1.7, 0.3, 0.95 + lift, 5), '#3a4a66')
    const lid = plan(-0.02, 1.05, 0.73, 0, 3).map(([u, v]) =>
      here([1.02 + u * 0.5, v, 0.95 + lift + u * 0.87]),
    )
    stage.hull(lid, shoulder)
    stage.hull(
      lid.map(([px, py, z]) => [px, py, z + 0.04]),
      shine,
    )
  }
  if (hazard) {
    const corners = [nose, tail].flatMap(at => [-1, 1].map(way => here(at(way * 0.8, 0.72))))
    for (const corner of corners) stage.body([[...corner, 0.32]], '#f59e0b', 'opacity=".3"')
    for (const corner of corners) stage.body([[...corner, 0.1]], '#ffc247')
  }
  return here
}

/**
 * The helper: a car at the world's origin, and before its round end the moon of light. Both have the measures of
 * the brand mark, whose unit is 13.2 cm here.
 */
export function light(stage) {
  const unit = 0.132
  const centre = 1.28 + 13 * unit
  const arc = (middle, radius, from, to) =>
    Array.from({ length: 40 }, (_, i) => {
      const angle = from + ((to - from) * i) / 39
      return [middle + radius * unit * Math.cos(angle), radius * unit * Math.sin(angle)]
    })
  const [outer, inner] = [Math.PI - Math.asin(0.7), Math.asin(10.5 / 10.75)]
  const moon = (colour, more) =>
    stage.area([...arc(centre, 15, -outer, outer), ...arc(1.28, 10.75, inner, -inner)], colour, more)
  if (!stage.night) return moon('#ffedca', 'opacity=".84"') // the ground shows through
  const far = turnAround(40, (cos, sin) => [6.1 + 2.9 * cos, 2.9 * sin])
  stage.hull([[1.9, -0.9], [1.9, 0.9], ...far], '#dfe8f8', 'opacity=".14"')
  moon('#fceecb')
}
export const helper = (stage, more) =>
  car(stage, { x: 0, y: 0, colours: paint.blue, lamps: true, lit: stage.night ? 0.75 : 0, ...more })
