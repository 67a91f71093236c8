/** Whether the person lets this browser show notifications. */
export const areNotificationsAllowed = () => globalThis.Notification?.permission === 'granted'
