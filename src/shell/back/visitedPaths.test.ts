import { expect, it } from 'vitest'
import { createVisitedPaths } from './visitedPaths'

function walk(...way: string[]) {
  const visited = createVisitedPaths()
  way.slice(1).forEach((to, index) => visited.record(way[index]!, to))
  const back: string[] = []
  let current = way.at(-1)!
  for (let last; (last = visited.takeLast(current)); current = last) back.push(last)
  return back
}

it.each([
  ['the way is walked back', ['/dashboard', '/profile', '/friends'], ['/profile', '/dashboard']],
  ['a screen is no way back to itself', ['/dashboard', '/map', '/dashboard'], []],
])('%s', (_, way, back) => expect(walk(...way)).toEqual(back))

it('remembers the last 20 steps', () => {
  const way = Array.from({ length: 26 }, (_, step) => `/user/${step}`)
  expect(walk(...way)).toEqual(way.slice(5, 25).reverse())
})
