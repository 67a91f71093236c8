/*
 * Checks the price calculator, the level arithmetic and the leaderboard through their routes. The
 * first two are driven by tables whose rows sit on limits or defaults; the last relies on the
 * seeded helpers and their XP.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

// Recommended is base plus 200 plus 20 per km: 1500 + 200 + 12.4 × 20 = 1948. A battery has no
// price of its own and falls back to 500.
it.each([
  ['towing', 12.4, 1500, 248, 1948],
  ['fuel', 0, 1000, 0, 1200],
  ['battery', 3, 500, 60, 760],
])(
  'recommends a price for %s over %d km',
  async (type, km, base_price, distance_price, recommended_price) => {
    const { join } = await serviceForTest()
    const anna = await join('anna')
    // The night flag is sent as true, yet the multipliers stay at 1 and the price is unaffected.
    const query = `problem_type=${type}&distance_km=${km}&is_night=true&is_weekend=false`

    const { body } = await anna.call('GET', `/smart/price-calculator?${query}`)

    expect(body.data).toEqual({
      problem_type: type,
      base_price,
      distance_km: km,
      distance_price,
      recommended_price,
      min_price: recommended_price - 200,
      max_price: recommended_price + 200,
      multipliers: { night: 1, weekend: 1, region: 1 },
    })
  },
)

// At 499 XP the share is 399 of 400, or 99.75 percent, and is rounded down to 99; the last level
// has no successor and reads 100.
it.each([
  [0, 'novice', 100, 0, { key: 'experienced' }],
  [499, 'experienced', 1, 99, { key: 'master' }],
  [500, 'master', 1500, 0, { key: 'road_hero' }],
  [2400, 'road_hero', 0, 100, null],
])('shows what %d XP mean', async (xp, level, xp_to_next_level, progress_percent, next_level) => {
  const { state, join } = await serviceForTest()
  const igor = await join('igor')
  // Only the XP is set, not the stored level, so the expected level must come from the XP itself.
  state.users.get(igor.id)!.helper_xp = xp

  const { body } = await igor.call('POST', '/smart/progress/reconcile')

  expect(body.data).toEqual({
    user_id: igor.id,
    level,
    xp,
    xp_to_next_level,
    progress_percent,
    next_level,
    total_helps: 31,
    rating: 4.9,
    total_ratings: 31,
    badges: [
      { id: 'verified', icon: '✅', label: 'Проверенный помощник' },
      { id: 'high_rating', icon: '⭐', label: 'Высокий рейтинг' },
    ],
  })
})

it('ranks helpers by XP and always names the place of the caller', async () => {
  const { join } = await serviceForTest()
  const sergey = await join('sergey')
  const board = async (query: string) => (await sergey.call('GET', `/smart/leaderboard?${query}`)).body.data
  const rank = (entry: { first_name: string; rank: number } | null) => entry && [entry.rank, entry.first_name]

  const all = await board('period=all&limit=2')
  expect(all.leaderboard.map(rank)).toEqual([
    [1, 'Игорь'],
    [2, 'Дмитрий'],
  ])
  // Third place is reported although the limit of 2 cuts it from the list.
  expect(rank(all.my_position)).toEqual([3, 'Сергей'])
  // Only Igor has helped lately.
  const week = await board('period=week')
  // A caller who isn't among the helpers of the period has no place at all.
  expect([week.leaderboard.map(rank), week.my_position]).toEqual([[[1, 'Игорь']], null])
})
