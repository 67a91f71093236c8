import * as v from 'valibot'
import { diceFor, pick } from './dice'

export const Weather = v.strictObject({
  seed: v.string(),
  /** How many of a hundred requests have bad luck. */
  percent: v.pipe(v.number(), v.minValue(0), v.maxValue(100)),
})

/** All that may become of a request and of its reply, each as likely as the others. */
const troubles = (dice: () => number) => [
  { cut: true },
  { cut: true, run: true },
  { delayMs: 300 + 2700 * dice() },
  { delayMs: 300 + 2700 * dice(), run: true },
  { status: 502, body: '<h1>Bad Gateway</h1>' },
  { status: 200, body: '<h1>Wi-Fi в отеле</h1>', run: true },
  { half: true, run: true },
  { foreign: true, run: true },
  { twice: true, run: true },
]

/**
 * Bad weather on the road to the service. What befalls a request or an event depends only on whose it is, on its name and
 * on how many there were before it, so that a bad day can be lived through again.
 */
export function createWeather({ seed, percent }: v.InferOutput<typeof Weather>) {
  const counts = new Map<string, number>()

  function luckOf<Trouble>(kind: string, troubles: (dice: () => number) => readonly Trouble[]) {
    const count = (counts.get(kind) ?? 0) + 1
    counts.set(kind, count)
    const dice = diceFor(seed, kind, count)
    return dice() * 100 < percent ? pick(dice, troubles(dice)) : undefined
  }

  return {
    ofRequest(who: string, method: string, path: string) {
      if (!/^\/(api|socket\.io)\//.test(path)) return undefined
      return luckOf(`${who} ${method} ${path.replace(/[0-9a-f-]{36}/g, '*')}`, troubles)
    },
    /** Of a live event, each time that a page is told it: lost with its connection, or told twice. */
    ofEvent: (who: string, event: string) => luckOf(`${who} ${event}`, () => ['lost', 'twice'] as const),
  }
}
