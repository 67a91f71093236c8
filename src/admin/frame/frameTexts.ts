import { defineTexts } from '@/lib/texts'

/** What stands around every screen of the administration, and what all of them say. */
export default defineTexts('adminFrame', {
  administrator: ['Администратор', 'Administrator'],
  tagline: ['Управление и мониторинг', 'Management and monitoring'],
  sections: ['Разделы админ-панели', 'Sections of the admin panel'],
  navigation: ['Навигация админ-панели', 'Admin panel navigation'],
  openMenu: ['Открыть меню админ-панели', 'Open the admin panel menu'],
  closeMenu: ['Закрыть меню', 'Close the menu'],
  unconfirmedRights: ['Права не обновлены', 'Rights not confirmed'],
  unconfirmedRightsNote: [
    'Сервер временно не подтвердил свежесть роли; операции всё равно проверяются на сервере',
    'The service could not confirm your role just now; it still checks every operation itself',
  ],
  signOutLabel: ['Выйти из админ-панели', 'Sign out of the admin panel'],

  'group.overview': ['Обзор', 'Overview'],
  'group.people': ['Люди и заявки', 'People and requests'],
  'group.content': ['Контент', 'Content'],
  'group.money': ['Деньги', 'Money'],
  'group.system': ['Система и ИИ', 'System and AI'],

  'menu.dashboard': ['Дашборд', 'Dashboard'],
  'menu.analytics': ['Аналитика', 'Analytics'],
  'menu.map': ['Geo-карта', 'Geo map'],
  'menu.users': ['Пользователи', 'Users'],
  'menu.requests': ['Заявки', 'Requests'],
  'menu.reports': ['Жалобы', 'Complaints'],
  'menu.support': ['Поддержка', 'Support'],
  'menu.moderation': ['Модерация', 'Moderation'],
  'menu.calls': ['Звонки', 'Calls'],
  'menu.bulk': ['Массовые', 'Bulk'],
  'menu.articles': ['Статьи', 'Articles'],
  'menu.channels': ['Каналы публикации', 'Channels'],
  'menu.blocks': ['Блоки сайта', 'Site blocks'],
  'menu.notifications': ['Уведомления', 'Notifications'],
  'menu.finance': ['Расчёты', 'Settlements'],
  'menu.assistant': ['AI-помощник', 'AI assistant'],
  'menu.mcp': ['MCP для ИИ', 'MCP for AI'],
  'menu.journal': ['Журнал разборов', 'Work journal'],
  'menu.logs': ['Логи', 'Logs'],
  'menu.errors': ['Ошибки', 'Errors'],
  'menu.backups': ['Бэкапы', 'Backups'],
  'menu.system': ['Система', 'System'],
  'menu.settings': ['Настройки', 'Settings'],
  'menu.roles': ['Роли', 'Roles'],

  refresh: ['Обновить', 'Refresh'],
  refreshing: ['Обновляем…', 'Refreshing…'],

  page: ['Страница {page} из {pages} · всего {total}', 'Page {page} of {pages} · {total} total'],
  range: ['Показаны {from}–{to} из {total}', 'Showing {from}–{to} of {total}'],
  pages: ['Страницы', 'Pages'],
  next: ['Вперёд', 'Next'],

  never: ['Никогда', 'Never'],
  unknownDate: ['Дата неизвестна', 'Date unknown'],

  'missing.tick': ['Сначала подтвердите это отметкой.', 'First tick the box to confirm this.'],
  'missing.typed': ['Сначала введите текст, как он показан.', 'First enter the text exactly as shown.'],
  over: [
    'Здесь больше нечего подтверждать: закройте это окно.',
    'There is nothing left to confirm here: close this window.',
  ],
  outdated: [
    'Ничего не отправлено: запись тем временем изменилась. Проверьте её и повторите.',
    'Nothing was sent: the record has since changed. Check it and try again.',
  ],
})

/** The service didn't answer a sign-out. The page to sign in says it, or a notice where people have gone on. */
export const signOutTexts = defineTexts('adminLogin', {
  logoutUnconfirmed: [
    'Локальный выход выполнен, но сервер не подтвердил отзыв сессии. Не оставляйте открытыми другие устройства и повторите вход после восстановления связи.',
    'You are signed out here, but the service has not confirmed that the session has ended. Don’t leave other devices open, and sign in again once the connection is back.',
  ],
})
