import { computed, shallowReadonly, shallowRef } from 'vue'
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
  clearNotifications,
}

/** New requests near the person who looks at the map, one after the other. */
export const useRequestNotificationQueue = () => queue
