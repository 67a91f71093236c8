import { defineTexts } from '@/lib/texts'

/** What other texts of failures say, too. */
export const tooLargeTranslations = [
  'Такие большие файлы сервер не принимает',
  'The server doesn’t accept files this large',
] as const

/** What people are told when the road to the service fails and no screen has better words. */
export default defineTexts('server', {
  'status.400': [
    'Некорректный запрос. Проверьте введенные данные',
    'Something isn’t right. Check what you have entered',
  ],
  'status.401': [
    'Неверные учетные данные. Проверьте email/телефон и пароль',
    'Sign-in failed. Check your email or phone number, and your password',
  ],
  'status.403': [
    'Доступ запрещен. У вас нет прав для выполнения этого действия',
    'You don’t have permission to do this',
  ],
  'status.404': ['Запрошенный ресурс не найден', 'What you asked for could not be found'],
  'status.409': ['Конфликт данных. Возможно, такая запись уже существует', 'This may already exist'],
  'status.413': tooLargeTranslations,
  'status.429': [
    'Слишком много запросов. Пожалуйста, подождите немного',
    'Too many attempts. Please wait a moment',
  ],
  'status.500': ['Внутренняя ошибка сервера. Попробуйте позже', 'Server error. Please try again later'],
  'status.502': [
    'Сервер временно недоступен. Попробуйте позже',
    'The server can’t be reached right now. Please try again later',
  ],
  'status.503': [
    'Сервис временно недоступен. Ведутся технические работы',
    'The service is down for maintenance. Please try again later',
  ],
  network: [
    'Нет связи с сервером. Проверьте подключение к интернету',
    'The server can’t be reached. Check your internet connection',
  ],
  notSent: ['Ошибка при отправке запроса', 'Something went wrong while sending'],
  status: ['Ошибка {status}. Пожалуйста, попробуйте позже', 'Error {status}. Please try again later'],
  cleanupFailed: [
    'Не удалось безопасно очистить локальные данные прошлого входа. Повторите попытку.',
    'Data from the last sign-in could not be safely removed from this device. Please try again.',
  ],
  revocationUnconfirmed: [
    'Локальный выход завершён, но серверное завершение прежней сессии не подтверждено. Она может оставаться активной до истечения срока; при сомнениях войдите снова и смените пароль.',
    'You are signed out on this device, but the server hasn’t confirmed that your session has ended. It may stay active until it expires; if in doubt, sign in again and change your password.',
  ],
  sessionActive: [
    'Сначала безопасно выйдите из текущего аккаунта.',
    'Please sign out of the current account first.',
  ],
})
