import { defineTexts } from '@/lib/texts'

export default defineTexts('adminChat', {
  'actions.export': ['Экспортировать', 'Export'],
  'export.pending': ['Собираем все сообщения…', 'Collecting all messages…'],
  'export.success': ['Чат экспортирован', 'The chat has been exported'],
  'export.emptied': [
    'Пока чат выгружался, все его сообщения удалили. Файл не сохранён.',
    'All messages were deleted during the export. No file has been saved.',
  ],
  'export.header': ['Чат: {chat}', 'Chat: {chat}'],
  'export.truncated': [
    'Выгружены только последние {count} сообщений: чат слишком длинный для одного файла.',
    'Only the last {count} messages were exported: the chat is too long for one file.',
  ],
})
