import { defineTexts } from '@/lib/texts'
import { settings } from '@/settings'

/** What both the preview and the delivery have to say. */
export default defineTexts('adminInstagram', {
  storyUnavailable: [
    'Публикация Stories пока недоступна. Предпросмотр можно подготовить и проверить.',
    'Stories can’t be published yet. You can prepare and check a preview.',
  ],
  'preview.missing.media': [
    'Сначала должны загрузиться все материалы',
    'Wait for all photos and videos to load',
  ],
  'preview.stale': [
    'Статья изменилась после одобрения. Подготовьте и проверьте новую версию.',
    'The article has changed since it was approved. Prepare and check a new version.',
  ],
  'preview.changed': [
    'Статья, материалы или одобрение изменились. Проверьте сохранённое одобрение и подготовьте новую версию.',
    'The article, its media or the approval has changed. Check the saved approval and prepare a new version.',
  ],
  'preview.duplicate': [
    'Этот материал уже опубликован или его предыдущая отправка ещё не проверена. Выберите другой оригинал.',
    'This has been published already, or an earlier attempt has not been checked yet. Choose another original.',
  ],
  'preview.kindUnapproved': [
    'Этот материал подготовлен для другого формата публикации. Выберите подходящий оригинал.',
    'This was prepared for a different format. Choose a suitable original.',
  ],
  'preview.originalUnverified': [
    'Не удалось проверить оригинал и исключить повторную публикацию. Отправка недоступна до завершения проверки.',
    'The original could not be checked, so it may have been published before. It can’t be sent until the check is complete.',
  ],
  'preview.connection': [
    `Для сохранения одобрения подключите профиль ${settings.instagramAccount} в настройках Instagram.`,
    `To save the approval, connect the ${settings.instagramAccount} profile in the Instagram settings.`,
  ],
})
