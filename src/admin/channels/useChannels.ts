import { computed, ref } from 'vue'
import { statusOf } from '@/server/api/requestErrors'
import { useConnections } from '../articles/publishing/useConnections'
import { useSettingsForm } from '../settings/useSettingsForm'
import t from './channelsTexts'
import { useMaxChannel } from './useMaxChannel'

export const CHANNEL_TABS = ['overview', 'telegram', 'vk', 'max', 'instagram'] as const
export type ChannelTab = (typeof CHANNEL_TABS)[number]
export const MONITORED_CHANNELS = ['telegram', 'vk', 'max'] as const

/** Where news go, by which rules, and whether they arrive there. */
export function useChannels() {
  const rules = useSettingsForm()
  const max = useMaxChannel()
  const {
    content: connections,
    state: connectionsState,
    errorTitle,
    load,
  } = useConnections(
    () => t('error.load'),
    (failure, words) => {
      if (statusOf(failure) !== 403) return words
      connections.value = rules.snapshot.value = null
      return t('error.forbidden')
    },
  )

  const state = computed(() => {
    const states = [connectionsState.value, rules.state.value]
    return states.find(state => state === 'loading') ?? states.find(state => state === 'error') ?? 'ready'
  })

  const tab = ref<ChannelTab>('overview')
  const hasMax = computed(() => Boolean(connections.value?.max?.configured))
  function open(wanted: ChannelTab) {
    tab.value = wanted
    if (wanted === 'max' && hasMax.value && !max.channel.content.value) void max.channel.load()
  }

  async function refresh() {
    await Promise.all([load(), rules.load()])
    if (tab.value === 'max' && hasMax.value) void max.channel.load()
  }

  async function save(tell: (text: string) => void) {
    if (await rules.change.make({ ...rules.saving(), tell })) void refresh()
  }

  void load()
  return { connections, state, errorTitle, rules, max, tab, open, refresh, save }
}
export type ChannelsState = ReturnType<typeof useChannels>
