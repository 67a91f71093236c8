import { computed, shallowReadonly, shallowRef } from 'vue'
import requestTexts from '@/requests/requestTexts'
import { useToast } from '@/shell/toasts/useToast'
import type { NearbyRequest } from '../nearby/useNearbyRequests'

const MOST_SEEN = 500

/** The request on show, and those that wait for their turn. */
const activeNotification = shallowRef<NearbyRequest | null>(null)
const notifications = shallowRef<readonly NearbyRequest[]>([])
/** Nobody is asked twice for the same request. */
const seen = new Set<string>()

function addNotification(request: NearbyRequest) {
  if (seen.has(request.id)) return
  seen.add(request.id)
  const [oldest] = seen
  if (seen.size > MOST_SEEN) seen.delete(oldest!)

  if (activeNotification.value) notifications.value = [...notifications.value, request]
  else activeNotification.value = request
}

function removeNotification() {
  const [next = null, ...others] = notifications.value
  activeNotification.value = next
  notifications.value = others
}

/** Nobody is called to a request that isn't listed any more. */
function keepNotifications(isListed: (request: NearbyRequest) => boolean) {
  notifications.value = notifications.value.filter(isListed)
  if (activeNotification.value && !isListed(activeNotification.value)) removeNotification()
}

/** The request takes no more offers. Whoever was about to answer reads why the question has gone. */
function closeNotification(id: string | undefined) {
  if (id && activeNotification.value?.id === id) useToast().answer('info', requestTexts('closed'))
  keepNotifications(request => request.id !== id)
}

function clearNotifications() {
  seen.clear()
  notifications.value = []
  activeNotification.value = null
}

const queue = {
  activeNotification: shallowReadonly(activeNotification),
  notifications: shallowReadonly(notifications),
  hasActiveNotification: computed(() => activeNotification.value !== null),
  addNotification,
  removeNotification,
  keepNotifications,
  closeNotification,
  clearNotifications,
}

/** New requests near the person who looks at the map, one after the other. */
export const useRequestNotificationQueue = () => queue
