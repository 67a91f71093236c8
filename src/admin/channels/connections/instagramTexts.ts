import { defineTexts } from '@/lib/texts'
import { settings } from '@/settings'

const account = settings.instagramAccount

export default defineTexts('adminInstagram', {
  title: ['Публикации Instagram', 'Publishing to Instagram'],
  description: [
    `Подключите профиль ${account} для новостей, фото и роликов Kivrel.`,
    `Connect the profile ${account} for news, photos and films of Kivrel.`,
  ],
  loading: ['Проверяем подключение…', 'Checking the connection…'],
  unavailable: [
    'Статус подключения сейчас недоступен.',
    'The state of the connection is not available right now.',
  ],
  notConfigured: [
    'Подключение Instagram на сервере ещё не настроено.',
    'The Instagram connection is not set up on the server yet.',
  ],
  reauth: [
    'Разрешение нужно обновить. Подключите профиль заново.',
    'The permission has to be renewed. Connect the profile again.',
  ],
  connected: [`Профиль ${account} подтверждён.`, `The profile ${account} is confirmed.`],
  disconnected: ['Профиль Instagram не подключён.', 'No Instagram profile is connected.'],
  scopes: ['Разрешения: профиль и публикации.', 'Permissions: profile and publishing.'],
  publicationsPaused: [
    'Подключение профиля само по себе не включает автоматические публикации.',
    'Connecting the profile does not by itself turn on automatic publishing.',
  ],
  unsaved: [
    'Сначала сохраните или отмените изменения настроек.',
    'Save or cancel the changes to the settings first.',
  ],
  connect: ['Подключить Instagram', 'Connect Instagram'],
  reconnect: ['Подключить заново', 'Connect again'],
  disconnect: ['Отключить профиль', 'Disconnect the profile'],
  refresh: ['Проверить статус', 'Check the state'],
  confirmDisconnect: [
    'Отключить профиль Instagram от Kivrel? Для продолжения публикаций потребуется новое подключение.',
    'Disconnect the Instagram profile from Kivrel? To go on publishing, it has to be connected again.',
  ],
  cancel: ['Отмена', 'Cancel'],
  'error.scopes': [
    'Не предоставлено разрешение на публикации. Повторите подключение и проверьте выбранные разрешения.',
    'The permission to publish was not granted. Connect again and check which permissions are chosen.',
  ],
  'error.web': [
    'Откройте настройки на сайте Kivrel для подключения Instagram.',
    'To connect Instagram, open the settings on the Kivrel website.',
  ],
  'error.callback': [
    'Подключение истекло или уже обработано. Проверьте статус и начните заново.',
    'This sign-in has run out or was used already. Check the state, then start again.',
  ],
  'error.account': [
    `Выбран другой профиль. Подключите профессиональный аккаунт ${account}.`,
    `Another profile was chosen. Connect the professional account ${account}.`,
  ],
  'error.denied': [
    'Подключение отменено. Профиль сохранён без изменений.',
    'Connecting was cancelled. Nothing about the profile has changed.',
  ],
  'error.generic': [
    'Не удалось завершить операцию. Проверьте статус перед повторной попыткой.',
    'This could not be completed. Check the state before you try again.',
  ],
})
