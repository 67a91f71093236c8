import { defineTexts } from '@/lib/texts'

export default defineTexts('adminVk', {
  title: ['Публикации ВКонтакте', 'Publishing to VK'],
  description: [
    'Подключите аккаунт администратора сообщества, чтобы Kivrel мог загружать фотографии и использовать предоставленные права.',
    'Connect the account of a community administrator, so that Kivrel can upload photos and use the rights you grant.',
  ],
  loading: ['Проверяем подключение…', 'Checking the connection…'],
  unavailable: ['Не удалось проверить состояние подключения.', 'The connection could not be checked.'],
  environment: ['Используется ключ из настроек сервера.', 'The key from the server’s settings is used.'],
  notConfigured: [
    'Подключение ВК ещё не настроено на сервере.',
    'The VK connection is not set up on the server yet.',
  ],
  reauth: ['Доступ ВК нужно подтвердить заново.', 'VK access has to be confirmed again.'],
  connected: [
    'Аккаунт ВК подключён. Ключ обновляется автоматически.',
    'The VK account is connected. Its key renews itself.',
  ],
  disconnected: ['Аккаунт ВК ещё не подключён.', 'No VK account is connected yet.'],
  scopes: ['Предоставленные права: {scopes}', 'Rights granted: {scopes}'],
  unsaved: [
    'Сначала сохраните или отмените изменения настроек.',
    'Save or cancel the changes to the settings first.',
  ],
  connect: ['Подключить ВК', 'Connect VK'],
  reconnect: ['Подключить заново', 'Connect again'],
  disconnect: ['Отключить', 'Disconnect'],
  refresh: ['Проверить состояние', 'Check the state'],
  cancel: ['Отмена', 'Cancel'],
  confirmDisconnect: [
    'Публикации с фото остановятся до нового подключения. Отключить аккаунт?',
    'Posts with photos stop until an account is connected again. Disconnect this one?',
  ],
  'error.scopes': [
    'ВК не предоставил все запрошенные права. Проверьте доступы приложения и повторите подключение.',
    'VK did not grant all the rights that were asked for. Check what the application may do, then connect again.',
  ],
  'error.web': [
    'Для подключения откройте настройки на сайте Kivrel в браузере.',
    'To connect, open the settings on the Kivrel website in a browser.',
  ],
  'error.callback': [
    'Подтверждение ВК устарело или не соответствует этой сессии. Начните подключение заново.',
    'This confirmation from VK is out of date or belongs to another session. Start connecting again.',
  ],
  'error.generic': [
    'Не удалось завершить операцию. Проверьте состояние и повторите попытку.',
    'This could not be completed. Check the state, then try again.',
  ],
})
