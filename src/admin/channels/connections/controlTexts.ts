import { defineTexts } from '@/lib/texts'

export default defineTexts('adminInstagram', {
  'control.title': ['Автопубликации', 'Automatic publishing'],
  'control.loading': ['Проверяем параметры публикаций…', 'Checking the publishing settings…'],
  'control.paused': ['Публикации на паузе.', 'Publishing is paused.'],
  'control.unpaused': ['Пауза выключена.', 'Publishing is not paused.'],
  'control.unavailable': [
    'Автопубликации пока недоступны. Подключение профиля не запускает отправку.',
    'Automatic publishing is not available yet. Connecting the profile doesn’t publish anything.',
  ],
  'control.used': ['Использовано за 24 часа:', 'Used in the last 24 hours:'],
  'control.pause': ['Приостановить публикации', 'Pause publishing'],
  'control.limit': ['Лимит отправок за 24 часа', 'Post limit per 24 hours'],
  'control.invalid': ['Укажите целое число от 1 до 20.', 'Enter a whole number from 1 to 20.'],
  'control.counts': [
    'Неподтверждённые отправки тоже учитываются. Пауза не отменяет уже начатую отправку.',
    'Unconfirmed posts count too. Pausing doesn’t stop a post that is already being sent.',
  ],
  'control.projectAi': [
    'Публиковать новые материалы проектного ИИ',
    'Publish new posts written by the project’s AI',
  ],
  'control.projectAiDescription': [
    'Проверенные заметки о возможностях Kivrel с изображением — по общему расписанию, без одобрения каждой записи. Пауза и суточный лимит действуют и здесь. Отключение отзывает разрешение для ожидающих автоматических записей.',
    'Checked posts about Kivrel’s features, each with a picture, are published on the shared schedule without individual approval. The pause and the daily limit apply here too. Turning this off withdraws permission for automatic posts that are waiting.',
  ],
  'control.newsAi': ['Также публиковать новости с изображением', 'Also publish news with a picture'],
  'control.newsAiDescription': [
    'Редактор готовит текст по источнику и сохраняет ссылку. Новости используют то же расписание и общий лимит. Изменение разрешения отзывает прежний допуск ожидающих записей.',
    'The editor writes the text from the source and keeps the link. News shares the same schedule and overall limit. Changing this setting withdraws the earlier permission for posts that are waiting.',
  ],
  'control.projectVideoAi': [
    'Reels о проекте из проверенной видеотеки',
    'Reels about the project from checked videos',
  ],
  'control.projectVideoAiDescription': [
    'ИИ готовит подпись к проверенному ролику Kivrel. Действуют общее расписание, пауза и лимит. Изменение разрешения отзывает допуск ожидающих автоматических записей.',
    'The AI writes a caption for a checked Kivrel video. The shared schedule, the pause and the limit apply. Changing this setting withdraws permission for automatic posts that are waiting.',
  ],
  'control.save': ['Сохранить параметры', 'Save'],
  'control.cancel': ['Отменить изменения', 'Discard changes'],
  'control.refresh': ['Обновить параметры', 'Refresh'],
  'control.saved': ['Параметры публикаций сохранены.', 'Saved.'],
  'control.conflict': [
    'Параметры изменились в другом окне. Отмените изменения и обновите данные.',
    'The settings were changed in another window. Discard your changes and refresh.',
  ],
  'control.failed': [
    'Не удалось проверить или сохранить параметры. Обновите данные перед повторной попыткой.',
    'The settings could not be checked or saved. Refresh before you try again.',
  ],
})
