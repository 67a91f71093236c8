/** What sounds like a fault and is none: reported as a warning, with the reason. */
const EXPECTED_ERRORS = [
  {
    pattern: /installations\/app-offline|Installations: Could not process request\. Application offline/i,
    reason: 'устройство было офлайн во время фоновой регистрации FCM',
  },
  {
    pattern: /GeolocationPositionError|User denied Geolocation|Location permission denied/i,
    reason: 'геолокация недоступна или запрещена пользователем',
  },
  { pattern: /^Script error\.?$/i, reason: 'ошибка стороннего скрипта без подробностей от браузера' },
  {
    pattern: /no_new_version_available/i,
    reason: 'плагин обновлений сообщает об отсутствии новой версии как об ошибке',
  },
]

export const classifyExpectedError = (message: string) =>
  EXPECTED_ERRORS.find(({ pattern }) => pattern.test(message)) ?? null
