import { defineTexts } from '@/lib/texts'

export default defineTexts('adminInstagram', {
  'control.title': ['Автопубликации', 'Automatic publishing'],
  'control.loading': ['Проверяем параметры публикаций…', 'Checking how publishing is set up…'],
  'control.paused': ['Публикации на паузе.', 'Publishing is paused.'],
  'control.unpaused': ['Пауза выключена.', 'Publishing is not paused.'],
  'control.unavailable': [
    'Автопубликации пока недоступны. Подключение профиля не запускает отправку.',
    'Automatic publishing is not available yet. Connecting the profile sends nothing.',
  ],
  'control.used': ['Использовано за 24 часа:', 'Used in the last 24 hours:'],
  'control.pause': ['Приостановить публикации', 'Pause publishing'],
  'control.limit': ['Лимит отправок за 24 часа', 'Most posts in 24 hours'],
  'control.invalid': ['Укажите целое число от 1 до 20.', 'Enter a whole number from 1 to 20.'],
  'control.counts': [
    'Неподтверждённые отправки тоже учитываются. Пауза не отменяет уже начатую отправку.',
    'Posts that are not confirmed yet count too. A pause does not stop a post that is already on its way.',
  ],
  'control.projectAi': [
    'Публиковать новые материалы проектного ИИ',
    'Publish new material written by the project’s AI',
  ],
  'control.projectAiDescription': [
    'Проверенные заметки о возможностях Kivrel с изображением — по общему расписанию, без одобрения каждой записи. Пауза и суточный лимит действуют и здесь. Отключение отзывает разрешение для ожидающих автоматических записей.',
    'Checked notes on what Kivrel can do, with a picture, on the common schedule and without approval of each post. The pause and the daily limit hold here too. Turning this off withdraws the permission from automatic posts that are waiting.',
  ],
  'control.newsAi': ['Также публиковать новости с изображением', 'Publish news with a picture too'],
  'control.newsAiDescription': [
    'Редактор готовит текст по источнику и сохраняет ссылку. Новости используют то же расписание и общий лимит. Изменение разрешения отзывает прежний допуск ожидающих записей.',
    'The editor writes the text from its source and keeps the link. News share the schedule and the limit. Changing this permission withdraws the earlier one from posts that are waiting.',
  ],
  'control.projectVideoAi': [
    'Reels о проекте из проверенной видеотеки',
    'Reels about the project from the checked films',
  ],
  'control.projectVideoAiDescription': [
    'ИИ готовит подпись к проверенному ролику Kivrel. Действуют общее расписание, пауза и лимит. Изменение разрешения отзывает допуск ожидающих автоматических записей.',
    'The AI writes a caption for a checked film of Kivrel. The common schedule, the pause and the limit hold. Changing this permission withdraws it from automatic posts that are waiting.',
  ],
  'control.save': ['Сохранить параметры', 'Save'],
  'control.cancel': ['Отменить изменения', 'Cancel the changes'],
  'control.refresh': ['Обновить параметры', 'Refresh'],
  'control.saved': ['Параметры публикаций сохранены.', 'Saved.'],
  'control.conflict': [
    'Параметры изменились в другом окне. Отмените изменения и обновите данные.',
    'This was changed in another window. Cancel your changes and refresh.',
  ],
  'control.failed': [
    'Не удалось проверить или сохранить параметры. Обновите данные перед повторной попыткой.',
    'This could not be checked or saved. Refresh before you try again.',
  ],
})
