import { defineTexts } from '@/lib/texts'
import { settings } from '@/settings'

const account = settings.instagramAccount

export default defineTexts('adminInstagram', {
  title: ['Публикации Instagram', 'Publishing to Instagram'],
  description: [
    `Подключите профиль ${account} для новостей, фото и роликов Kivrel.`,
    `Connect the ${account} profile to publish Kivrel news, photos and videos.`,
  ],
  loading: ['Проверяем подключение…', 'Checking the connection…'],
  unavailable: ['Статус подключения сейчас недоступен.', 'The connection status is not available right now.'],
  notConfigured: [
    'Подключение Instagram на сервере ещё не настроено.',
    'The Instagram connection is not set up on the server yet.',
  ],
  reauth: [
    'Разрешение нужно обновить. Подключите профиль заново.',
    'The permission needs to be renewed. Connect the profile again.',
  ],
  connected: [`Профиль ${account} подтверждён.`, `The ${account} profile is confirmed.`],
  disconnected: ['Профиль Instagram не подключён.', 'No Instagram profile is connected.'],
  scopes: ['Разрешения: профиль и публикации.', 'Permissions: profile and publishing.'],
  publicationsPaused: [
    'Подключение профиля само по себе не включает автоматические публикации.',
    'Connecting the profile does not by itself turn on automatic publishing.',
  ],
  unsaved: [
    'Сначала сохраните или отмените изменения настроек.',
    'Save or discard the changes to the settings first.',
  ],
  connect: ['Подключить Instagram', 'Connect Instagram'],
  reconnect: ['Подключить заново', 'Connect again'],
  disconnect: ['Отключить профиль', 'Disconnect profile'],
  refresh: ['Проверить статус', 'Check status'],
  confirmDisconnect: [
    'Отключить профиль Instagram от Kivrel? Для продолжения публикаций потребуется новое подключение.',
    'Disconnect the Instagram profile from Kivrel? To continue publishing, you will have to connect it again.',
  ],
  cancel: ['Отмена', 'Cancel'],
  'error.scopes': [
    'Не предоставлено разрешение на публикации. Повторите подключение и проверьте выбранные разрешения.',
    'Permission to publish was not granted. Connect again and check which permissions are selected.',
  ],
  'error.web': [
    'Откройте настройки на сайте Kivrel для подключения Instagram.',
    'To connect Instagram, open the settings on the Kivrel website.',
  ],
  'error.callback': [
    'Подключение истекло или уже обработано. Проверьте статус и начните заново.',
    'This connection attempt has expired or has already been used. Check the status, then start again.',
  ],
  'error.account': [
    `Выбран другой профиль. Подключите профессиональный аккаунт ${account}.`,
    `A different profile was selected. Connect the professional account ${account}.`,
  ],
  'error.denied': [
    'Подключение отменено. Профиль сохранён без изменений.',
    'The connection was cancelled. The profile has not been changed.',
  ],
  'error.generic': [
    'Не удалось завершить операцию. Проверьте статус перед повторной попыткой.',
    'The operation could not be completed. Check the status before you try again.',
  ],
})
