import { defineTexts } from '@/lib/texts'

export default defineTexts('adminVk', {
  title: ['Публикации ВКонтакте', 'Publishing to VK'],
  description: [
    'Подключите аккаунт администратора сообщества, чтобы Kivrel мог загружать фотографии и использовать предоставленные права.',
    'Connect a community administrator’s account so that Kivrel can upload photos and use the permissions you grant.',
  ],
  loading: ['Проверяем подключение…', 'Checking the connection…'],
  unavailable: ['Не удалось проверить состояние подключения.', 'The connection could not be checked.'],
  environment: ['Используется ключ из настроек сервера.', 'Using the key from the server settings.'],
  notConfigured: [
    'Подключение ВК ещё не настроено на сервере.',
    'The VK connection is not set up on the server yet.',
  ],
  reauth: ['Доступ ВК нужно подтвердить заново.', 'VK access needs to be confirmed again.'],
  connected: [
    'Аккаунт ВК подключён. Ключ обновляется автоматически.',
    'The VK account is connected. The key is renewed automatically.',
  ],
  disconnected: ['Аккаунт ВК ещё не подключён.', 'No VK account is connected yet.'],
  scopes: ['Предоставленные права: {scopes}', 'Permissions: {scopes}'],
  unsaved: [
    'Сначала сохраните или отмените изменения настроек.',
    'Save or discard the changes to the settings first.',
  ],
  connect: ['Подключить ВК', 'Connect VK'],
  reconnect: ['Подключить заново', 'Connect again'],
  disconnect: ['Отключить', 'Disconnect'],
  refresh: ['Проверить состояние', 'Check status'],
  cancel: ['Отмена', 'Cancel'],
  confirmDisconnect: [
    'Публикации с фото остановятся до нового подключения. Отключить аккаунт?',
    'Posts with photos will stop until you connect an account again. Disconnect this account?',
  ],
  'error.scopes': [
    'ВК не предоставил все запрошенные права. Проверьте доступы приложения и повторите подключение.',
    'VK did not grant all the permissions requested. Check the app’s access, then connect again.',
  ],
  'error.web': [
    'Для подключения откройте настройки на сайте Kivrel в браузере.',
    'To connect, open the settings on the Kivrel website in a browser.',
  ],
  'error.callback': [
    'Подтверждение ВК устарело или не соответствует этой сессии. Начните подключение заново.',
    'The VK confirmation has expired or belongs to another session. Start connecting again.',
  ],
  'error.generic': [
    'Не удалось завершить операцию. Проверьте состояние и повторите попытку.',
    'The operation could not be completed. Check the status, then try again.',
  ],
})
