import { defineTexts } from '@/lib/texts'

/** What brings articles to the site and to the channels, and back. */
export default defineTexts('adminArticles', {
  'common.unknown': ['неизвестная ошибка', 'unknown error'],

  'connections.label': ['Каналы публикации', 'Publishing channels'],
  'connections.loading': [
    'Проверяем подключения каналов публикации…',
    'Checking publishing channel connections…',
  ],
  'connections.failed': ['Не удалось проверить подключения', 'The connections could not be checked'],
  'connections.failedReason': [
    'Проверка подключений не завершилась. Повторите попытку.',
    'The connection check didn’t finish. Try again.',
  ],
  'connections.telegram': ['Телеграм', 'Telegram'],
  'connections.vk': ['ВКонтакте', 'VK'],
  'connections.max': ['Мессенджер MAX', 'MAX messenger'],
  'connections.website': ['Сайт', 'Site'],
  'connections.connected': ['Подключено', 'Connected'],
  'connections.disconnected': ['Не подключено', 'Not connected'],
  'connections.websiteConnected': ['Подключено, опубликовано: {count}', 'Connected, published: {count}'],
  'connections.vkGroupConnected': ['Сообщество доступно', 'The community is available'],
  'connections.vkGroupUnavailable': [
    'Доступ к сообществу не подтверждён',
    'Access to the community is not confirmed',
  ],
  'connections.vkSettings': ['Настройки публикаций ВК', 'VK publishing settings'],
  'connections.vkAuthorizationUnknown': [
    'Авторизацию для фото, видео и опросов проверить не удалось.',
    'Authorisation for photos, videos and polls could not be checked.',
  ],
  'connections.vkReauthorizationRequired': [
    'Для фото, видео и опросов нужно повторно авторизоваться в ВК.',
    'To publish photos, videos and polls, authorise Kivrel on VK again.',
  ],
  'connections.vkUserAuthorizationRequired': [
    'Для фото, видео и опросов нужна авторизация пользователя ВК.',
    'To publish photos, videos and polls, a VK user needs to authorise Kivrel.',
  ],
  'connections.vkMediaUnverified': [
    'Авторизация пользователя сохранена. Публикация фото, видео и опросов этой проверкой не подтверждается.',
    'The user’s authorisation is saved. This check does not confirm that photos, videos and polls can be published.',
  ],
  'connections.vkPermissionsMissing': [
    'В сохранённых разрешениях не хватает доступа к фото, видео или стене. Проверьте настройки авторизации ВК.',
    'The saved permissions don’t include access to photos, videos or the wall. Check the VK authorisation settings.',
  ],
  'connections.maxChannelConnected': ['Канал доступен для публикации', 'Channel ready for publishing'],
  'connections.maxChannelUnavailable': [
    'Доступ к каналу не подтверждён',
    'Access to the channel is not confirmed',
  ],
  'connections.maxPublicationEnabled': [
    'Публикация включена, не больше {limit} постов в сутки.',
    'Publishing is on: up to {limit} posts a day.',
  ],
  'connections.maxPublicationDisabled': [
    'Публикация в MAX выключена в настройках новостей.',
    'Publishing to MAX is switched off in the news settings.',
  ],

  'delivery.pending': ['Ожидает отправки', 'Waiting to be sent'],
  'delivery.byHand': [
    'Ожидает отправки. Отправить может супер-админ в окне «Предпросмотр Instagram».',
    'Waiting to be sent. A super admin can send it from the Instagram preview.',
  ],
  'delivery.sending': ['Отправляется', 'Being sent'],
  'delivery.retry': [
    'Не доставлено. Ожидает повторной отправки.',
    'Not delivered. Waiting to be sent again.',
  ],
  'delivery.review': [
    'Результат отправки неизвестен. Проверьте канал перед повторной публикацией.',
    'We don’t know whether it was sent. Check the channel before you publish again.',
  ],

  'deletion.complete': ['Удалено.', 'Deleted.'],
  'deletion.pending': [
    'Статья скрыта. Удаление в соцсетях ещё не завершено; повторите удаление, чтобы продолжить.',
    'The article is hidden, but some of its posts haven’t been deleted yet. Delete it again to continue.',
  ],
  'deletion.retry': [
    'Удаление не подтверждено. Можно повторить.',
    'Deletion isn’t confirmed. You can try again.',
  ],
  'deletion.working': ['Операция выполняется.', 'In progress.'],
  'deletion.review': [
    'Есть публикация с неизвестным результатом. Требуется сверка канала.',
    'We don’t know whether one of the posts was published. The channel needs to be checked.',
  ],
  'deletion.progress': [
    'Удалено: {confirmed}. Осталось известных сообщений: {remaining}.',
    'Deleted: {confirmed}. Known messages left: {remaining}.',
  ],

  'actionDialog.publish.eyebrow': ['Публикация статьи', 'Publishing an article'],
  'actionDialog.publish.title': ['Опубликовать статью?', 'Publish the article?'],
  'actionDialog.publish.description': [
    'Статья «{article}» станет доступна на сайте. Также будет выполнена попытка публикации в Telegram и ВКонтакте; сбой отдельного канала будет показан явно.',
    'The article “{article}” will appear on the site. It will also be sent to Telegram and VK; if either of them fails, you will see it.',
  ],
  'actionDialog.publish.confirm': ['Опубликовать', 'Publish'],
  'actionDialog.publish.pending': ['Публикуем…', 'Publishing…'],
  'actionDialog.publish.failed': [
    'Публикацию не удалось подтвердить. Проверьте соединение и повторите попытку.',
    'We couldn’t confirm that the article was published. Check your connection and try again.',
  ],
  'actionDialog.republish.eyebrow': ['Повторная публикация', 'Publishing again'],
  'actionDialog.republish.title': ['Опубликовать повторно?', 'Publish again?'],
  'actionDialog.republish.description': [
    'Статья «{article}» будет принудительно отправлена повторно только в канал {channel}. На сайте статья останется опубликованной.',
    'The article “{article}” will be sent again to this channel only: {channel}. It will stay published on the site.',
  ],
  'actionDialog.republish.looked': [
    'Ответ на прошлую отправку не пришёл. Я проверил канал: статью нужно отправить ещё раз.',
    'There was no reply last time. I have checked the channel: the article needs to be sent again.',
  ],
  'actionDialog.republish.confirm': ['Отправить повторно', 'Send again'],
  'actionDialog.republish.pending': ['Отправляем…', 'Sending…'],
  'actionDialog.republish.failed': [
    'Повторную публикацию не удалось подтвердить. Проверьте соединение и повторите попытку.',
    'We couldn’t confirm that the article was published again. Check your connection and try again.',
  ],
  'actionDialog.delete.eyebrow': ['Удаление статьи', 'Deleting an article'],
  'actionDialog.delete.title': ['Удалить статью?', 'Delete the article?'],
  'actionDialog.delete.description': [
    'Статья «{article}» будет скрыта с сайта, затем удалены её публикации в Telegram и ВКонтакте. При отказе канала сведения сохранятся для продолжения удаления. Это действие нельзя отменить.',
    'The article “{article}” will be hidden from the site, and then its posts in Telegram and on VK will be deleted. If a channel refuses, you can finish the deletion later. This can’t be undone.',
  ],
  'actionDialog.delete.instagram': [
    'Из Instagram публикация не удаляется: удалите её там сами.',
    'The Instagram post won’t be deleted: delete it there yourself.',
  ],
  'actionDialog.delete.confirm': ['Удалить статью', 'Delete article'],
  'actionDialog.delete.pending': ['Удаляем…', 'Deleting…'],
  'actionDialog.delete.failed': [
    'Удаление статьи не подтверждено. Проверьте соединение и повторите попытку.',
    'We couldn’t confirm that the article was deleted. Check your connection and try again.',
  ],
  'actionDialog.delete.success': ['Статья удалена', 'Article deleted'],
  'actionDialog.review.eyebrow': ['Ручная проверка канала', 'Manual channel check'],
  'actionDialog.review.title': ['Сверить результат отправки', 'Check what was sent'],
  'actionDialog.review.description': [
    'Статья «{article}». Ответ площадки не подтверждён. Сначала проверьте публикацию в указанном канале.',
    'Article “{article}”. The channel hasn’t confirmed the post. First look for it in the channel named below.',
  ],
  'actionDialog.review.confirm': ['Сохранить результат проверки', 'Save the result'],
  'actionDialog.review.pending': ['Сохраняем…', 'Saving…'],
  'actionDialog.review.failed': [
    'Результат не подтверждён. Повторите тот же запрос либо закройте окно и откройте сверку заново.',
    'The result isn’t confirmed. Send the same again, or close this window and reopen the check.',
  ],

  'outcome.published': ['Статья опубликована на сайте', 'The article has been published on the site'],
  'outcome.republished': [
    'Повторная публикация в {channel} завершена',
    'The article has been sent again: {channel}',
  ],
  'outcome.partial': [
    '{message}, но часть каналов вернула ошибку: {failures}',
    '{message}, but some channels returned an error: {failures}',
  ],
  'outcome.channelFailure': ['{channel}: {error}', '{channel}: {error}'],
  'outcome.savedDraftPublishFailed': [
    'Черновик создан, но публикацию подтвердить не удалось. Он сохранён в списке для безопасного повтора.',
    'The draft was created, but we couldn’t confirm that it was published. It is saved in the list, so you can safely try again.',
  ],
  'outcome.publishFailed': [
    'Не удалось опубликовать статью. Проверьте соединение и повторите попытку.',
    'The article could not be published. Check your connection and try again.',
  ],

  'review.open': ['Сверить публикацию', 'Check the post'],
  'review.verifyPoll': ['Проверить опрос в ВК', 'Check the poll on VK'],
  'review.channel': ['Канал и попытка публикации', 'Channel and attempt'],
  'review.part': ['Проверяем часть {part} из {total}.', 'Checking part {part} of {total}.'],
  'review.known': ['Уже сохранённые номера сообщений:', 'Message numbers already saved:'],
  'review.noResume': [
    'Продолжение этой версии остановлено. Сверка сохранит найденные сообщения без дальнейшей отправки.',
    'Nothing more of this version will be sent. The check will only save the messages you have found.',
  ],
  'review.pollExplanation': [
    'ВК не подтвердил результат создания опроса. Проверьте опрос в указанном сообществе и укажите его ID. Отсутствие записи на стене не означает, что опрос не создан.',
    'VK hasn’t confirmed that the poll was created. Look for it in the community named here and enter its ID. Even if there is no post on the wall, the poll may have been created.',
  ],
  'review.pollId': ['ID созданного опроса ВК', 'VK poll ID'],
  'review.pollIdMissing': ['Сначала укажите ID опроса цифрами.', 'Enter the poll ID in digits first.'],
  'review.pollUnavailable': [
    'Исходные параметры этой попытки не сохранились. Проверить соответствие опроса автоматически нельзя; повторная отправка остаётся остановленной.',
    'The original details of this attempt weren’t saved, so the poll can’t be checked automatically. Nothing will be sent again.',
  ],
  'review.complete': [
    'Все части уже записаны. Подтвердите завершение после проверки канала.',
    'All parts are already recorded. Check the channel, then confirm that publishing is complete.',
  ],
  'review.result': ['Что удалось проверить', 'What you found'],
  'review.received': ['Эта часть опубликована', 'This part is published'],
  'review.absent': ['Эта часть точно не опубликована', 'This part is definitely not published'],
  'review.links': [
    'Ссылки на сообщения этой части, каждая с новой строки. Ожидается сообщений: {count}. Для альбома нужны ссылки на все элементы.',
    'Links to the messages in this part, one per line. Messages expected: {count}. For an album, add links to all its items.',
  ],
  'review.pollConfirmation': [
    'Я проверил сообщество, вопрос и варианты ответа и указал ID именно этого опроса.',
    'I have checked the community, the question and the answers, and this is the ID of that exact poll.',
  ],
  'review.confirmation': [
    'Я дождался завершения отправки, проверил указанный канал и подтверждаю выбранный результат, текст и все вложения этой части.',
    'I have waited for sending to finish and checked the channel named here, and I confirm the chosen result, the text and all attachments of this part.',
  ],
  'review.pollConsequence': [
    'Сервер сверит опрос с ВК. Совпавший открытый опрос будет использован при продолжении публикации. Закрытый, просроченный или отменённый останется сохранённым без отправки.',
    'The service will compare the poll with VK. If it matches and is still open, it will be used when publishing continues. If it is closed, expired or cancelled, it will be kept but not sent.',
  ],
  'review.consequence': [
    'Это ручное решение по вашей проверке. Непроверенную отправку оставьте без изменений. После сохранения недостающие части смогут отправляться по расписанию; уже записанные повторяться не будут.',
    'This is a manual decision based on your own check. Leave anything you haven’t checked as it is. Once you save, missing parts can be sent on schedule; parts already recorded won’t be sent again.',
  ],
  'review.instagramElsewhere': [
    'Здесь сверять нечего: публикацию в Instagram сверяют в окне Instagram этой статьи.',
    'There is nothing to check here: Instagram posts are checked in this article’s Instagram window.',
  ],
  'review.empty': [
    'Публикаций для сверки сейчас нет. Закройте окно и обновите список.',
    'There is nothing to check right now. Close the window and refresh the list.',
  ],
  'review.stale': [
    'Состояние изменилось. Закройте окно и откройте сверку заново.',
    'Something has changed. Close this window and reopen the check.',
  ],
  'review.invalid': [
    'Проверьте подтверждение и ссылки: нужен указанный канал и все сообщения выбранной части без повторов и параметров в адресе.',
    'Check the confirmation and the links: they must lead to the channel named here and cover all messages in this part, with no duplicates and no parameters in the address.',
  ],
  'review.saved.sent': [
    'Результат публикации сохранён по вашей проверке.',
    'The result has been saved based on your check.',
  ],
  'review.saved.retryable': [
    'Сверка сохранена. Недостающие части ожидают отправки.',
    'The check is saved. The missing parts are waiting to be sent.',
  ],
  'review.saved.cancelled': [
    'Сверка сохранена. Отправка этой версии прекращена.',
    'The check is saved. Nothing more of this version will be sent.',
  ],
})
