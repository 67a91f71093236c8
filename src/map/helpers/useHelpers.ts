import { onScopeDispose, ref, shallowRef } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { asRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { isForged } from '@/location/isForged'
import { apiService } from '@/server/api/apiService'
import { readReplyList } from '@/server/api/replies'
import { isCancellationError } from '@/server/api/requestErrors'
import { useKnownUser } from '@/server/auth/useKnownUser'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { moveHelper, readHelper, readPosition, renewHelper, type Helper } from './helper'

const FADES_MS = 300

export type HelpersLoadState = 'loading' | 'ready' | 'empty' | 'error'

/**
 * Who offers help, as the service lists them and as they tell themselves. However much is told between two pictures of
 * the screen, it is shown once.
 */
export function useHelpers(query: () => object) {
  const user = useKnownUser()
  const known = new Map<string, Helper>()
  const leaving = new Map<string, Helper>()
  const helpers = shallowRef<readonly Helper[]>([])
  /** They are just fading away. */
  const goers = shallowRef<readonly Helper[]>([])
  const state = ref<HelpersLoadState>('loading')

  let picture = 0
  function show() {
    picture ||= requestAnimationFrame(() => {
      picture = 0
      helpers.value = [...known.values()]
      goers.value = [...leaving.values()]
    })
  }
  onScopeDispose(() => cancelAnimationFrame(picture))

  function put(helper: Helper) {
    known.set(helper.id, helper)
    leaving.delete(helper.id)
    show()
  }
  function remove(id: string) {
    const helper = known.get(id)
    if (!helper) return
    known.delete(id)
    leaving.set(id, helper)
    setTimeout(() => leaving.delete(id) && show(), FADES_MS)
    show()
  }

  const isOneself = (id: unknown) => String(id) === String(user.value?.id)
  /** The reply that is on its way doesn't know yet that they have gone, or come back. */
  const changedMeanwhile = new Set<string>()
  /** They are in sight, but not on the list: asking for them again is in vain. */
  const strangers = new Set<string>()

  function takeList(list: unknown[]) {
    const listed = new Set<string>()
    for (const entry of list) {
      const { id, email } = asRecord(entry)
      if (!id || isOneself(id) || (email && email === user.value?.email)) continue
      listed.add(String(id))
      const helper = readHelper(entry)
      if (!helper || changedMeanwhile.has(helper.id)) continue
      const before = known.get(helper.id)
      put(before ? renewHelper(before, helper) : helper)
    }
    for (const id of known.keys()) if (!listed.has(id)) remove(id)
  }

  const loads = useLatest()
  let running: ReturnType<typeof fetchList> | undefined

  /** Answers nothing when nobody needs the helpers any more. */
  async function fetchList(): Promise<'ready' | 'error' | undefined> {
    const run = loads.start()
    changedMeanwhile.clear()
    if (!known.size) state.value = 'loading'
    try {
      const list = readReplyList(await apiService.getAvailableHelpers(query(), run), 'helpers')
      if (!run.current) return
      if (!list) throw new TypeError('No list of helpers')
      takeList(list)
      state.value = list.length ? 'ready' : 'empty'
      return 'ready'
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      if (!known.size) state.value = 'error'
      return 'error'
    }
  }
  /** The answer that is on its way, or a new one. */
  const latest = () => (running ??= fetchList().finally(() => (running = undefined)))
  const reload = mergedReload(async () => {
    await running
    await latest()
  })

  /** Whoever asks while an answer is on its way has one more fetched after it. */
  async function load() {
    if (!running) return latest()
    void reload()
    return 'busy'
  }

  /** What is told of others; oneself has no marker among them. */
  const about = (hear: (id: string, event: Record<string, unknown>) => void) => (payload: unknown) => {
    const event = asRecord(payload)
    if (event.helperId && !isOneself(event.helperId)) hear(String(event.helperId), event)
  }

  const comeBack = about((id, event) => {
    if (isForged(event)) return
    const before = known.get(id)
    if (!before) return void reload()
    changedMeanwhile.add(id)
    const position = readPosition(event)
    const helper = (position && moveHelper(before, position)) ?? before
    put({ ...helper, told: { ...helper.told, is_online: true, is_available_to_help: true } })
  })
  const leave = about(id => {
    changedMeanwhile.add(id)
    remove(id)
  })

  useSocketEvents({
    'helpers:position_update': about((id, event) => {
      const position = readPosition(event)
      if (!position) return
      const before = known.get(id)
      const helper = before && moveHelper(before, position)
      if (helper) put(helper)
      if (before || strangers.has(id)) return
      strangers.add(id)
      void reload()
    }),
    'helper:status_changed': event =>
      asRecord(event).is_available_to_help === true ? comeBack(event) : leave(event),
    'helper:came_online': comeBack,
    'helper:went_offline': about(id => {
      changedMeanwhile.add(id)
      const helper = known.get(id)
      if (helper) put({ ...helper, told: { ...helper.told, is_online: false } })
    }),
    'helper:watching_started': event => void (asRecord(event).success === false && reload()),
    'helper:watching_revoked': leave,
    'map:helper_hidden': leave,
    'socket:connected': reload,
  })

  return { helpers, goers, state, load, latest, reload, find: (id: string) => known.get(id) }
}
