import * as v from 'valibot'
import { person } from '../accounts/people'
import { publicArticle } from '../admin/articles/article'
import { rows, rowsUpTo } from '../fields'
import { isBlocked, presenceFor } from '../friends/friendships'
import { find, notFound } from '../refusal'
import type { Service } from '../service'
import type { User } from '../state'

const Newest = v.object({ limit: v.optional(rowsUpTo(10), '10') })
const Page = v.object({
  limit: v.optional(rowsUpTo(100), '100'),
  offset: v.optional(rows, '0'),
})

const halfAnHour = 30 * 60 * 1000

/** What goes on in Kivrel, for visitors and on the dashboard. Who has left or is blocked counts nowhere. */
export function home({ route, open, state }: Service) {
  const people = () => [...state.users.values()].filter(user => user.is_active)
  const readyHelpers = () => people().filter(user => user.is_available_to_help)

  open('GET', '/stats/public', () => ({
    totalUsers: people().length,
    helpersOnline: readyHelpers().filter(helper => helper.is_online).length,
    activeRequests: [...state.requests.values()].filter(({ status }) => status === 'active').length,
    completedHelps: people().reduce((sum, { total_helps_given }) => sum + total_helps_given, 0),
  }))

  route('GET', '/stats/user', ({ user }) => {
    const own = [...state.requests.values()].filter(({ user_id }) => user_id === user.id)
    return { stats: { helpsReceived: own.filter(({ status }) => status === 'completed').length } }
  })

  route('GET', '/users/online-helpers', ({ user: me }) => {
    const lastSeen = (user: User) => Date.parse(user.last_seen ?? '') || 0
    const recent = readyHelpers()
      .filter(helper => !isBlocked(state, me.id, helper.id))
      .filter(helper => helper.is_online || Date.now() - lastSeen(helper) <= halfAnHour)
      .sort((a, b) => Number(b.is_online) - Number(a.is_online) || lastSeen(b) - lastSeen(a))
      .slice(0, 500)
    const online_count = recent.filter(helper => helper.is_online).length
    return {
      helpers: recent.map(readyHelper),
      count: recent.length,
      online_count,
      recently_offline_count: recent.length - online_count,
    }
  })

  route('GET', '/users/all', Page, ({ user: me, input: { limit, offset } }) => {
    const oldestFirst = people().sort(
      (a, b) => a.created_at.localeCompare(b.created_at) || a.id.localeCompare(b.id),
    )
    const users = oldestFirst.slice(offset, offset + limit).map(user => {
      const { is_online } = presenceFor(state, me.id, user)
      return { ...person(user), is_online }
    })
    return { users, count: users.length }
  })

  open('GET', '/articles/published', Newest, ({ input }) => {
    const published = [...state.articles.values()]
      .filter(({ status }) => status === 'published')
      .sort((a, b) => (b.published_at ?? '').localeCompare(a.published_at ?? ''))
    return { articles: published.slice(0, input.limit).map(publicArticle) }
  })

  open('GET', '/articles/:id', ({ params }) => {
    const article = find(state.articles, params.id)
    if (article.status !== 'published') throw notFound()
    return { article: { ...publicArticle(article), status: article.status } }
  })

  route('GET', '/dashboard-blocks/active', () => {
    const active = [...state.dashboardBlocks.values()]
      .filter(block => block.is_active)
      .sort((a, b) => a.sort_order - b.sort_order)
    const blocksOf = (type: string) => active.filter(block => block.type === type)
    return { blocks: { ads: blocksOf('ad'), tips: blocksOf('tip'), partners: blocksOf('partner') } }
  })
}

function readyHelper(user: User) {
  const { is_online, car_brand, car_model, total_helps_given: helps_count } = user
  return { ...person(user), is_online, car_brand, car_model, helps_count, skills: skillsOf(user) }
}

/** What a helper can do with the equipment that they have. */
function skillsOf(user: User) {
  const skills = {
    battery_jump: user.has_jumper_cables,
    towing: user.has_tow_rope,
    fuel_delivery: user.has_fuel_canister,
    tire_change: user.can_change_tire,
    minor_repair: user.has_tools || user.is_mechanic,
  }
  return Object.entries(skills).flatMap(([skill, has]) => (has ? [skill] : []))
}
