import { defineTexts } from '@/lib/texts'

/** What administrators, agents and the service itself have done. */
export default defineTexts('adminMcp', {
  'activity.title': ['Журнал безопасности', 'Security log'],
  'activity.body': [
    'Административные и MCP-действия; секретные поля маскируются до отображения.',
    'What administrators and agents have done; secret fields are masked before they are shown.',
  ],
  'activity.filterLabel': ['Фильтр журнала безопасности', 'Security log filter'],
  'activity.filterAll': ['Все участники', 'Everybody'],
  'activity.filterMcp': ['Только MCP-клиенты', 'MCP clients only'],
  'activity.filterAdmin': ['Только администраторы', 'Administrators only'],
  'activity.filterSystem': ['Только система', 'System only'],
  'activity.time': ['Время', 'Time'],
  'activity.actor': ['Участник', 'Who'],
  'activity.action': ['Действие', 'Action'],
  'activity.result': ['Результат', 'Result'],
  'activity.actor.admin': ['Администратор', 'Administrator'],
  'activity.actor.mcp': ['MCP-клиент', 'MCP client'],
  'activity.actor.system': ['Система', 'System'],
  'activity.rejected': ['Отклонено', 'Rejected'],
  'activity.failure': ['Ошибка', 'Error'],
  'activity.success': ['Успешно', 'Success'],
  'state.emptyActivity': ['Записей в журнале пока нет.', 'There are no entries in the log yet.'],
})
