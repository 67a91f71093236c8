import { defineTexts } from '@/lib/texts'

export default defineTexts('adminRoles', {
  title: ['Роли и права', 'Roles and rights'],
  'action.create': ['Создать админа', 'Create admin'],
  'action.editFor': ['Редактировать администратора {name}', 'Edit administrator {name}'],
  'action.deleteFor': ['Удалить администратора {name}', 'Delete administrator {name}'],
  'action.save': ['Сохранить', 'Save'],
  'action.saving': ['Сохранение…', 'Saving…'],

  'state.loading': ['Загружаем роли и права', 'Loading roles and rights'],
  'state.loadingHint': [
    'Проверяем список администраторов и свежие записи аудита…',
    'Loading the list of administrators and their recent activity…',
  ],
  'state.refreshErrorTitle': [
    'Не удалось обновить роли и аудит',
    'Roles and activity could not be refreshed',
  ],
  'state.errorTitle': ['Не удалось загрузить роли и аудит', 'Roles and activity could not be loaded'],
  'state.loadError': ['Не удалось загрузить данные ролей', 'The role data could not be loaded'],
  'state.invalidResponse': [
    'Сервер вернул неполные или противоречивые данные ролей',
    'The service sent incomplete or contradictory data about roles',
  ],
  'state.emptyAdmins': ['Администраторы не найдены', 'No administrators found'],
  'state.emptyAudit': ['Записей аудита пока нет', 'Nothing has been recorded yet'],

  'section.accessEyebrow': ['Контроль доступа', 'Access control'],
  'section.admins': ['Администраторы', 'Administrators'],
  'section.adminCount': ['Учётных записей: {count}', 'Accounts: {count}'],
  'section.rolesEyebrow': ['Матрица полномочий', 'Who can do what'],
  'section.roles': ['Роли сервиса', 'Service roles'],
  'section.auditEyebrow': ['Долговечный журнал', 'Permanent log'],
  'section.audit': ['Аудит действий админов', 'Administrator activity'],

  'table.name': ['Имя', 'Name'],
  'table.email': ['Электронная почта', 'Email'],
  'table.role': ['Роль', 'Role'],
  'table.lastLogin': ['Последний вход', 'Last sign-in'],

  'role.super_admin': ['Супер-Админ', 'Super admin'],
  'role.admin': ['Админ', 'Admin'],
  'role.moderator': ['Модератор', 'Moderator'],
  'role.super_adminDescription': ['Полный доступ ко всем функциям', 'Full access to everything'],
  'role.adminDescription': [
    'Операционная работа без системных изменений',
    'Day-to-day work, no system changes',
  ],
  'role.moderatorDescription': ['Пользователи, чаты и жалобы', 'Users, chats and complaints'],
  'permission.all': ['Все права', 'All rights'],
  'permission.user_management': ['Управление пользователями', 'User management'],
  'permission.system_diagnostics': ['Диагностика и статистика', 'Diagnostics and statistics'],
  'permission.logs_access': ['Просмотр журналов', 'Viewing logs'],

  'audit.administrator': ['Администратор №{id}', 'Administrator no. {id}'],
  'audit.administratorUnknown': ['Администратор', 'Administrator'],
  'audit.system': ['Система', 'The system'],
  'audit.unknownAction': ['Неизвестное действие', 'Unknown action'],
  'audit.action': ['Действие', 'Action'],
  'audit.actor': ['Участник', 'Who'],
  'audit.time': ['Время', 'Time'],

  'editor.eyebrow': ['Точная правка доступа', 'Access details'],
  'editor.editTitle': ['Редактировать админа', 'Edit admin'],
  'editor.createTitle': ['Создать админа', 'Create admin'],
  'editor.required': ['Заполните имя, электронную почту и пароль', 'Enter a name, email and password'],
  'editor.invalid': ['Проверьте отмеченные поля', 'Check the marked fields'],
  'editor.stale': [
    'Эту учётную запись тем временем изменили или удалили. Скопируйте введённое и откройте редактор повторно.',
    'This account has since been changed or deleted. Copy what you have entered and open the editor again.',
  ],
  'field.fullName': ['Полное имя', 'Full name'],
  'field.fullNamePlaceholder': ['Имя администратора', 'Administrator’s name'],
  'field.fullNameRule': ['Введите имя', 'Enter a name'],
  'field.email': ['Email — электронная почта', 'Email'],
  'field.emailPlaceholder': ['Рабочая электронная почта', 'Work email'],
  'field.emailRule': [
    'Например, name@example.ru, не длиннее 100 символов',
    'For example, name@example.com; up to 100 characters',
  ],
  'field.password': ['Пароль', 'Password'],
  'field.passwordPlaceholder': ['Не менее 12 символов', 'At least 12 characters'],
  'field.role': ['Роль', 'Role'],
  'field.ownRole': ['Собственную роль изменить нельзя', 'You can’t change your own role'],
  'field.superAdminRole': [
    'Чтобы удалить супер-админа, сначала дайте ему другую роль',
    'To delete a super admin, first give them another role',
  ],

  'refusal.EMAIL_TAKEN': [
    'Эта почта уже занята другим администратором',
    'Another administrator already uses this email',
  ],
  'operation.saved': ['Изменения сохранены', 'Changes saved'],
  'operation.saveFailed': ['Не удалось сохранить администратора', 'The administrator could not be saved'],
  'operation.deleted': ['Администратор удалён', 'Administrator deleted'],
  'operation.deleteFailed': ['Не удалось удалить администратора', 'The administrator could not be deleted'],
  'operation.unclear': [
    'Сервер не подтвердил изменение. Проверьте список администраторов, прежде чем повторять.',
    'The service hasn’t confirmed the change. Check the list of administrators before you try again.',
  ],

  'dialog.delete.eyebrow': ['Необратимое действие', 'This can’t be undone'],
  'dialog.delete.title': ['Удалить администратора?', 'Delete this administrator?'],
  'dialog.delete.description': [
    'Учётная запись {name} будет отключена мягким удалением. Запись аудита сохранится.',
    '{name}’s account will be disabled. The record of their actions will be kept.',
  ],
  'dialog.delete.confirm': ['Удалить администратора', 'Delete administrator'],
  'dialog.delete.pending': ['Удаляем…', 'Deleting…'],
})
