import { dark, turnAround } from './stage.js'

/** A tree from above, defined once: place it, and its shadow `${id}-shadow`. Crowns lie over one another. */
export function fir(stage, id, { radius, height, colours }) {
  const crown = step =>
    turnAround(22 - step * 4, (cos, sin, i) => {
      const size = radius * (1 - step / colours.length) * (i % 2 ? 0.72 : 1)
      return [cos * size, sin * size, height * (0.16 + step / colours.length)]
    })
  const [sx, sy] = stage.sun
  stage.define(`${id}-shadow`, () =>
    stage.hull(
      [...crown(0), [0, 0, height]].map(([x, y, z]) => [x + sx * z, y + sy * z]),
      dark,
    ),
  )
  stage.define(id, () => colours.forEach((colour, step) => stage.area(crown(step), stage.tone(colour))))
}
export function leafy(stage, id, { radius, height, colours }) {
  const [sx, sy] = stage.sun
  const cloud = (size, x, y, z) =>
    turnAround(7, (cos, sin, i) => {
      const spot = [x + cos * size * (0.9 + (i % 3) * 0.12), y + sin * size, z]
      return [spot, spot]
    })
  stage.define(`${id}-shadow`, () =>
    stage.lines(
      [
        ...cloud(radius * 0.6, sx * height, sy * height, 0),
        [
          [0, 0],
          [sx * height, sy * height],
        ],
      ],
      dark,
      radius,
    ),
  )
  stage.define(id, () =>
    colours.forEach((colour, step) => {
      const size = radius * (1 - step * 0.3)
      const off = -0.22 * step * radius
      stage.lines(cloud(size * 0.6, sx * off, sy * off, height + step * 0.2), stage.tone(colour), size * 0.95)
    }),
  )
}

export const wheel = (stage, x, y) => {
  for (const [z, radius, colour] of [
    [0, 0.36, '#0a0f1a'],
    [0.12, 0.36, '#161e2e'],
    [0.2, 0.32, '#232e43'],
    [0.2, 0.2, '#a8b5c9'],
    [0.2, 0.06, '#232e43'],
  ])
    stage.disc([x, y, z], radius, colour)
}

/** A line that hangs between two points: rope, jump lead. */
export const rope = (stage, from, to, colour, width = 0.05, sag = [0, 0]) =>
  stage.line(
    Array.from({ length: 13 }, (_, i) => {
      const part = i / 12
      const bow = Math.sin(part * Math.PI)
      return [0, 1, 2].map(
        axis => from[axis] + (to[axis] - from[axis]) * part + bow * [sag[0], sag[1], -0.35][axis],
      )
    }),
    colour,
    width,
  )

export const box = (x0, y0, x1, y1, z = 0) => [
  [x0, y0, z],
  [x1, y0, z],
  [x1, y1, z],
  [x0, y1, z],
]

/** An umbrella of eight panels, its tip at [x, y, z]. */
export function umbrella(stage, [x, y, z], colours, radius = 0.72) {
  const rim = turnAround(8, (cos, sin) => [x + radius * cos, y + radius * sin, z - 0.3])
  const [sx, sy] = stage.shadowAt([x, y])
  stage.disc([x + sx * 1.6, y + sy * 1.6, 0], radius, dark, `opacity="${stage.night ? 0.5 : 0.25}"`)
  stage.hull([...rim, [x, y, z]], stage.tone(colours[0], 0.9))
  for (let i = 0; i < 8; i += 2) stage.area([rim[i], rim[i + 1], [x, y, z]], stage.tone(colours[1], 0.9))
  stage.body([[x, y, z + 0.05, 0.035]], '#f0e4d2')
}

export function snowman(stage, x, y) {
  const [sx, sy] = stage.sun
  stage.line(
    [
      [x, y],
      [x + sx * 2, y + sy * 2],
    ],
    dark,
    0.8,
    `opacity="${stage.night ? 0.35 : 0.15}"`,
  )
  const balls = [
    [0.45, 0.66, '#bccadc'],
    [0.55, 0.6, '#eaf0f7'],
    [1.3, 0.46, '#ccd8e6'],
    [1.38, 0.42, '#f4f8fc'],
    [2, 0.32, '#d5dfeb'],
    [2.05, 0.29, '#ffffff'],
  ]
  for (const [z, radius, colour] of balls) {
    if (z === 2) stage.hoop([x, y, 1.74], 0.26, stage.tone('#dc2626', 0.2), 0.15)
    stage.body([[x, y, z, radius]], stage.tone(colour))
  }

  stage.body(
    [
      [x, y, 2.32, 0.2],
      [x, y, 2.5, 0.17],
    ],
    stage.tone('#52637f'),
  )
  stage.line(
    [
      [x, y, 2],
      [x + 0.3, y + 0.25, 1.95],
    ],
    stage.tone('#f97316', 0.2),
    0.09,
  )
}
