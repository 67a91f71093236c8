import { computed, nextTick, shallowRef, watch } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { useNow } from '@/lib/useNow'
import { useLoad } from '@/shell/loading/useLoad'
import { adminRequest } from '../../frame/adminRequest'
import { checkAnchorGone, removeAnchorFromList } from './anchors/rollBackAnchor'
import { parseOnlineUsersSnapshot, type OnlineUserPosition } from './onlineUsers'
import {
  parseCellAnchors,
  parseCellAnchorStats,
  parseWifiAnchors,
  parseWifiAnchorStats,
  type RadioAnchor,
} from './radioAnchors'
import t from './radioMapTexts'

export const ADMIN_MAP_RESOURCES = ['wifi', 'cell', 'stats', 'users'] as const
type MapResource = (typeof ADMIN_MAP_RESOURCES)[number]

const POLL_MS = 30_000

/** What the radio map shows. Each of its four parts is loaded on its own, and stays when it can't be loaded again. */
export function useRadioMap(whenRefreshed: () => void) {
  const wifi = useLoad(
    async ({ signal }) =>
      parseWifiAnchors(await adminRequest('/wifi-fingerprint/map?limit=5000', { signal })),
    () => t('error.wifi'),
  )
  const cell = useLoad(
    async ({ signal }) =>
      parseCellAnchors(await adminRequest('/cell-fingerprint/map?limit=5000', { signal })),
    () => t('error.cell'),
  )
  const stats = useLoad(
    async ({ signal }) => {
      const [wifi, cell] = await Promise.all([
        adminRequest('/wifi-fingerprint/stats', { signal }),
        adminRequest('/cell-fingerprint/stats', { signal }),
      ])
      return { wifi: parseWifiAnchorStats(wifi), cell: parseCellAnchorStats(cell) }
    },
    () => t('error.stats'),
  )
  const users = useLoad(
    async ({ signal }) => parseOnlineUsersSnapshot(await adminRequest('/admin/users/online', { signal })),
    () => t('error.users'),
  )
  const parts = { wifi, cell, stats, users }
  const loading = computed(() => ADMIN_MAP_RESOURCES.filter(name => parts[name].state.value === 'loading'))
  /** A part stays among them until it has been loaded: it must not come and go with each attempt. */
  const failed = computed(() =>
    ADMIN_MAP_RESOURCES.map(name => ({ name, text: parts[name].errorTitle.value })).filter(
      ({ text }) => text,
    ),
  )

  /** By id, with whatever has come in of them live since they were loaded. */
  const people = shallowRef<ReadonlyMap<string, OnlineUserPosition>>(new Map())
  watch(users.content, loaded => {
    people.value = new Map(loaded?.users.map(person => [person.id, person]))
  })

  const load = (names: readonly MapResource[]) => Promise.all(names.map(name => parts[name].load()))
  const refreshing = useLatest()
  async function refresh() {
    const run = refreshing.start()
    await load(ADMIN_MAP_RESOURCES)
    await nextTick()
    if (run.current) whenRefreshed()
  }
  const retry = () => load(failed.value.map(({ name }) => name))
  watch(useNow(POLL_MS), (now, before) => {
    // Whoever has only glanced at another tab finds people as they were a moment ago.
    if (now - before > POLL_MS / 2 && !loading.value.length) void users.load()
  })

  /** It is gone from the service. A list that was on its way may still have it. */
  function remove(anchor: RadioAnchor) {
    // Only its own list: whatever is replaced is compared with the map, thousand by thousand.
    if (anchor.type === 'wifi') removeAnchorFromList(wifi, anchor)
    else removeAnchorFromList(cell, anchor)
    const { state, load } = parts[anchor.type]
    if (state.value === 'loading') void load()
  }

  void refresh()
  return {
    wifi: computed(() => wifi.content.value ?? []),
    cell: computed(() => cell.content.value ?? []),
    stats: stats.content,
    summary: users.content,
    people,
    loading,
    failed,
    refresh,
    retry,
    remove,
    isGoneFromMap: (anchor: RadioAnchor) => checkAnchorGone(parts[anchor.type], anchor),
  }
}
