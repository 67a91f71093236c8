import { computed, shallowRef } from 'vue'
import t from './createTexts'

type Key = Parameters<typeof t>[0]
interface Message {
  key: Key
  /** The service's own words, which say it better. */
  said?: string
}

const BRIEF_MS = 3000

/** They say that a request may exist already. */
const ABOUT_MY_REQUESTS: readonly Key[] = ['error.invalidResponse', 'error.network', 'error.activeRequest']

/** The one thing that the form has to say now. */
export function useFormMessage() {
  const message = shallowRef<Message | null>(null)

  const clear = () => (message.value = null)
  function say(key: Key, said?: string) {
    message.value = { key, said }
  }
  /** Until something else is said, three seconds at most. */
  function sayBriefly(key: Key) {
    const brief = (message.value = { key })
    setTimeout(() => message.value === brief && clear(), BRIEF_MS)
  }

  const text = computed(() => message.value && (message.value.said ?? t(message.value.key)))
  const leadsToMyRequests = computed(() => ABOUT_MY_REQUESTS.some(key => key === message.value?.key))
  return { text, leadsToMyRequests, say, sayBriefly, clear }
}

export type FormMessageState = ReturnType<typeof useFormMessage>
