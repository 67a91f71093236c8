import { defineTexts } from '@/lib/texts'
import { settings } from '@/settings'

export default defineTexts('adminInstagram', {
  'delivery.title': ['Отправка в Instagram', 'Publishing on Instagram'],
  'delivery.loading': ['Проверяем состояние публикации…', 'Checking the status of the post…'],
  'delivery.offline': [
    'Отправка через API ещё отключена. Одобрение сохраняется, но не запускает публикацию.',
    'Publishing through the API is still switched off. The approval is saved, but it doesn’t publish anything.',
  ],
  'delivery.ready': [
    'Публикация одобрена. Подключение и лимиты проверяются перед отправкой.',
    'The post is approved. The connection and the limits are checked before it is sent.',
  ],
  'delivery.rejected': [
    'Не опубликовано: Instagram отклонил запрос. Причина отказа требует проверки.',
    'Not published: Instagram rejected the request. Find out why before you try again.',
  ],
  'delivery.attemptFailed': [
    'Публикация не завершена. Сохранена ошибка отправки; требуется проверка причины.',
    'Publishing wasn’t completed. The error has been saved; find out what caused it.',
  ],
  'delivery.preparationExhausted': [
    'Публикация не завершена. Попытки создания использованы; повторная отправка остановлена. Требуется разбор причины сбоя.',
    'Publishing wasn’t completed. All attempts to create the post have been used up, and it won’t be sent again. Find out what went wrong.',
  ],
  'delivery.needsCheck': ['Результат отправки требует проверки.', 'The result needs to be checked.'],
  'delivery.processing': [
    'Подготовка или отправка ещё не завершена. Проверьте состояние позже.',
    'The post is still being prepared or sent. Check its status later.',
  ],
  'delivery.cancelled': ['Эта отправка отменена.', 'This post has been cancelled.'],
  'delivery.cancel': ['Отменить отправку', 'Cancel post'],
  'delivery.cancelUnsafe': [
    'Отправка уже могла состояться. Обновите состояние и проверьте публикацию.',
    'The post may already have been sent. Refresh its status and look for it on Instagram.',
  ],
  'delivery.acknowledged': [
    'Instagram принял публикацию. Проверка ссылки ещё не завершена.',
    'Instagram has accepted the post. Its link has not been checked yet.',
  ],
  'delivery.verified': ['Публикация подтверждена в Instagram.', 'The post is confirmed on Instagram.'],
  'delivery.storyVerified': ['История подтверждена в Instagram.', 'The story is confirmed on Instagram.'],
  'delivery.storyAcknowledged': [
    'Instagram принял историю. Проверка результата ещё не завершена.',
    'Instagram has accepted the story. The result has not been checked yet.',
  ],
  'delivery.storyNoLink': [
    'Отдельной ссылки для этой истории нет. Проверьте её в аккаунте Instagram; «Актуальное» оформляется отдельно.',
    'This story has no link of its own. Look for it in the Instagram account; highlights are set up separately.',
  ],
  'delivery.held': [
    'Точного результата пока нет. Повторная отправка заблокирована. Проверяйте состояние; статус обработки не заменяет подтверждение публикации.',
    'The exact result isn’t known yet, so the post can’t be sent again. Keep checking the status; processed media doesn’t mean that the post was published.',
  ],
  'delivery.wayOut': [
    'Если состояние несколько минут не меняется, отмените отправку, затем подготовьте и одобрите новую версию.',
    'If the status doesn’t change for a few minutes, cancel the post, then prepare and approve a new version.',
  ],
  'delivery.unsent': [
    'Этим нажатием ничего не отправлено. Проверьте состояние.',
    'Nothing was sent this time. Check the status.',
  ],
  'delivery.uncancelled': [
    'Отмена не подтверждена. Проверьте состояние и повторите.',
    'The cancellation isn’t confirmed. Check the status and try again.',
  ],
  'delivery.open': ['Открыть публикацию', 'Open the post'],
  'delivery.reviewed': [
    `Опубликовать проверенную версию выше в профиле ${settings.instagramAccount}.`,
    `Publish the checked version above to the ${settings.instagramAccount} profile.`,
  ],
  'delivery.publish': ['Опубликовать в Instagram', 'Publish on Instagram'],
  'delivery.publishing': [
    'Публикуем. Это может занять несколько минут.',
    'Publishing. This can take a few minutes.',
  ],
  'delivery.refresh': ['Проверить состояние', 'Check status'],
  'delivery.verify': ['Проверить публикацию в Instagram', 'Check the post on Instagram'],
  'delivery.quota': ['Проверить лимит Instagram', 'Check the Instagram limit'],
  'delivery.quotaValue': [
    'Instagram: {used} из {total} за {hours} ч. Это текущее наблюдение, лимит Kivrel проверяется отдельно.',
    'Instagram: {used} of {total} in {hours} h. This is the current figure; Kivrel’s own limit is checked separately.',
  ],
  'delivery.container': ['Проверить обработку медиа', 'Check the media'],
  'delivery.container.IN_PROGRESS': [
    'Instagram ещё обрабатывает медиа.',
    'Instagram is still processing the media.',
  ],
  'delivery.container.FINISHED': [
    'Медиа подготовлено. Это не подтверждение публикации.',
    'The media is ready. This doesn’t confirm that the post was published.',
  ],
  'delivery.container.PUBLISHED': [
    'Обработка сообщает о публикации. Для подтверждения нужен сохранённый результат отправки.',
    'Instagram reports that the media has been published. Only a saved result confirms the post.',
  ],
  'delivery.container.ERROR': [
    'Instagram сообщил об ошибке обработки. Повторная отправка автоматически не разрешается.',
    'Instagram couldn’t process the media. This doesn’t automatically allow the post to be sent again.',
  ],
  'delivery.container.EXPIRED': [
    'Срок обработки истёк. Это не подтверждение отсутствия публикации.',
    'Processing has timed out. The post may still have been published.',
  ],
  'delivery.noContainer': [
    'Сохранённого результата подготовки медиа пока нет.',
    'There is no saved result for the media yet.',
  ],
  'delivery.paused': [
    'Публикации приостановлены. Проверьте параметры Instagram в настройках.',
    'Publishing is paused. Check the Instagram settings.',
  ],
  'delivery.limit': [
    'Лимит публикаций исчерпан. Проверьте состояние перед следующей отправкой.',
    'The post limit has been reached. Check the status before you send the next one.',
  ],
  'delivery.unverified': [
    'Не удалось подтвердить сохранённую публикацию. Отправка не повторяется.',
    'The saved post could not be confirmed. It won’t be sent again.',
  ],
  'delivery.failed': [
    'Не удалось выполнить проверку. Обновите состояние; повторная отправка автоматически не запускается.',
    'The check failed. Refresh the status; nothing will be sent again automatically.',
  ],
})
