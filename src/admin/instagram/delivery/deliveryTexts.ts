import { defineTexts } from '@/lib/texts'
import { settings } from '@/settings'

export default defineTexts('adminInstagram', {
  'delivery.title': ['Отправка в Instagram', 'Publishing on Instagram'],
  'delivery.loading': ['Проверяем состояние публикации…', 'Checking the state of the post…'],
  'delivery.offline': [
    'Отправка через API ещё отключена. Одобрение сохраняется, но не запускает публикацию.',
    'Publishing through the API is still off. The approval is saved, but it publishes nothing.',
  ],
  'delivery.ready': [
    'Публикация одобрена. Подключение и лимиты проверяются перед отправкой.',
    'The post is approved. The connection and the limits are checked before it is sent.',
  ],
  'delivery.rejected': [
    'Не опубликовано: Instagram отклонил запрос. Причина отказа требует проверки.',
    'Not published: Instagram has refused the request. Find out why before you try again.',
  ],
  'delivery.attemptFailed': [
    'Публикация не завершена. Сохранена ошибка отправки; требуется проверка причины.',
    'The post is not finished. The error has been saved; find out what caused it.',
  ],
  'delivery.preparationExhausted': [
    'Публикация не завершена. Попытки создания использованы; повторная отправка остановлена. Требуется разбор причины сбоя.',
    'The post is not finished. All attempts to create it are used up, and it won’t be sent again. Find out what went wrong.',
  ],
  'delivery.needsCheck': ['Результат отправки требует проверки.', 'The outcome has to be checked.'],
  'delivery.processing': [
    'Подготовка или отправка ещё не завершена. Проверьте состояние позже.',
    'The post is still being prepared or sent. Check its state later.',
  ],
  'delivery.cancelled': ['Эта отправка отменена.', 'This post has been cancelled.'],
  'delivery.cancel': ['Отменить отправку', 'Cancel the post'],
  'delivery.cancelUnsafe': [
    'Отправка уже могла состояться. Обновите состояние и проверьте публикацию.',
    'It may have been sent already. Check its state and look for the post.',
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
    'This story has no link of its own. Look for it in the Instagram account; highlights are arranged separately.',
  ],
  'delivery.held': [
    'Точного результата пока нет. Повторная отправка заблокирована. Проверяйте состояние; статус обработки не заменяет подтверждение публикации.',
    'The exact outcome isn’t known yet, so it can’t be sent again. Keep checking the state; that the media are processed doesn’t confirm the post.',
  ],
  'delivery.wayOut': [
    'Если состояние несколько минут не меняется, отмените отправку, затем подготовьте и одобрите новую версию.',
    'If the state stays the same for a few minutes, cancel the post, then prepare and approve a new version.',
  ],
  'delivery.unsent': [
    'Этим нажатием ничего не отправлено. Проверьте состояние.',
    'This press has sent nothing. Check the state.',
  ],
  'delivery.uncancelled': [
    'Отмена не подтверждена. Проверьте состояние и повторите.',
    'The post may not have been cancelled. Check the state and try again.',
  ],
  'delivery.open': ['Открыть публикацию', 'Open the post'],
  'delivery.reviewed': [
    `Опубликовать проверенную версию выше в профиле ${settings.instagramAccount}.`,
    `Publish the checked version above in the profile ${settings.instagramAccount}.`,
  ],
  'delivery.publish': ['Опубликовать в Instagram', 'Publish on Instagram'],
  'delivery.publishing': [
    'Публикуем. Это может занять несколько минут.',
    'Publishing. This can take a few minutes.',
  ],
  'delivery.refresh': ['Проверить состояние', 'Check the state'],
  'delivery.verify': ['Проверить публикацию в Instagram', 'Check the post on Instagram'],
  'delivery.quota': ['Проверить лимит Instagram', 'Check the Instagram limit'],
  'delivery.quotaValue': [
    'Instagram: {used} из {total} за {hours} ч. Это текущее наблюдение, лимит Kivrel проверяется отдельно.',
    'Instagram: {used} of {total} in {hours} h. That is how it stands now; the limit of Kivrel is checked separately.',
  ],
  'delivery.container': ['Проверить обработку медиа', 'Check the media'],
  'delivery.container.IN_PROGRESS': [
    'Instagram ещё обрабатывает медиа.',
    'Instagram is still processing the media.',
  ],
  'delivery.container.FINISHED': [
    'Медиа подготовлено. Это не подтверждение публикации.',
    'The media are ready. That doesn’t confirm the post.',
  ],
  'delivery.container.PUBLISHED': [
    'Обработка сообщает о публикации. Для подтверждения нужен сохранённый результат отправки.',
    'The media are said to be published. Only a saved outcome confirms the post.',
  ],
  'delivery.container.ERROR': [
    'Instagram сообщил об ошибке обработки. Повторная отправка автоматически не разрешается.',
    'Instagram could not process the media. That alone doesn’t allow it to be sent again.',
  ],
  'delivery.container.EXPIRED': [
    'Срок обработки истёк. Это не подтверждение отсутствия публикации.',
    'The time for processing has run out. The post may still be there.',
  ],
  'delivery.noContainer': [
    'Сохранённого результата подготовки медиа пока нет.',
    'Nothing is known of the media yet.',
  ],
  'delivery.paused': [
    'Публикации приостановлены. Проверьте параметры Instagram в настройках.',
    'Publishing is paused. Look at Instagram in the settings.',
  ],
  'delivery.limit': [
    'Лимит публикаций исчерпан. Проверьте состояние перед следующей отправкой.',
    'The limit of posts is used up. Check the state before you send the next one.',
  ],
  'delivery.unverified': [
    'Не удалось подтвердить сохранённую публикацию. Отправка не повторяется.',
    'The saved post could not be confirmed. It is not sent again.',
  ],
  'delivery.failed': [
    'Не удалось выполнить проверку. Обновите состояние; повторная отправка автоматически не запускается.',
    'The check has failed. Check the state again; nothing is sent a second time by itself.',
  ],
})
