import { defineTexts } from '@/lib/texts'

/** What brings articles to the site and to the channels, and back. */
export default defineTexts('adminArticles', {
  'common.unknown': ['неизвестная ошибка', 'unknown error'],

  'connections.label': ['Каналы публикации', 'Publishing channels'],
  'connections.loading': [
    'Проверяем подключения каналов публикации…',
    'Checking the connections to the publishing channels…',
  ],
  'connections.failed': ['Не удалось проверить подключения', 'The connections could not be checked'],
  'connections.failedReason': [
    'Проверка подключений не завершилась. Повторите попытку.',
    'The check of the connections did not finish. Try again.',
  ],
  'connections.telegram': ['Телеграм', 'Telegram'],
  'connections.vk': ['ВКонтакте', 'VK'],
  'connections.max': ['Мессенджер MAX', 'MAX messenger'],
  'connections.website': ['Сайт', 'Site'],
  'connections.connected': ['Подключено', 'Connected'],
  'connections.disconnected': ['Не подключено', 'Not connected'],
  'connections.websiteConnected': ['Подключено, опубликовано: {count}', 'Connected, published: {count}'],
  'connections.vkGroupConnected': ['Сообщество доступно', 'The community can be reached'],
  'connections.vkGroupUnavailable': [
    'Доступ к сообществу не подтверждён',
    'Access to the community is not confirmed',
  ],
  'connections.vkSettings': ['Настройки публикаций ВК', 'VK publishing settings'],
  'connections.vkAuthorizationUnknown': [
    'Авторизацию для фото, видео и опросов проверить не удалось.',
    'The authorisation for photos, videos and polls could not be checked.',
  ],
  'connections.vkReauthorizationRequired': [
    'Для фото, видео и опросов нужно повторно авторизоваться в ВК.',
    'Photos, videos and polls need a new authorisation on VK.',
  ],
  'connections.vkUserAuthorizationRequired': [
    'Для фото, видео и опросов нужна авторизация пользователя ВК.',
    'Photos, videos and polls need the authorisation of a VK user.',
  ],
  'connections.vkMediaUnverified': [
    'Авторизация пользователя сохранена. Публикация фото, видео и опросов этой проверкой не подтверждается.',
    'The user’s authorisation is saved. This check does not confirm that photos, videos and polls can be published.',
  ],
  'connections.vkPermissionsMissing': [
    'В сохранённых разрешениях не хватает доступа к фото, видео или стене. Проверьте настройки авторизации ВК.',
    'The saved permissions lack access to photos, videos or the wall. Check the VK authorisation settings.',
  ],
  'connections.maxChannelConnected': ['Канал доступен для публикации', 'The channel can be published to'],
  'connections.maxChannelUnavailable': [
    'Доступ к каналу не подтверждён',
    'Access to the channel is not confirmed',
  ],
  'connections.maxPublicationEnabled': [
    'Публикация включена, не больше {limit} постов в сутки.',
    'Publishing is on, at most {limit} posts a day.',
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
    'Nobody knows whether it was sent. Check the channel before you publish again.',
  ],

  'deletion.complete': ['Удалено.', 'Deleted.'],
  'deletion.pending': [
    'Статья скрыта. Удаление в соцсетях ещё не завершено; повторите удаление, чтобы продолжить.',
    'The article is hidden. Its posts are not all deleted yet; delete it again to go on.',
  ],
  'deletion.retry': [
    'Удаление не подтверждено. Можно повторить.',
    'The deletion is not confirmed. You can try again.',
  ],
  'deletion.working': ['Операция выполняется.', 'Under way.'],
  'deletion.review': [
    'Есть публикация с неизвестным результатом. Требуется сверка канала.',
    'Nobody knows whether one of the posts was sent. The channel has to be checked.',
  ],
  'deletion.progress': [
    'Удалено: {confirmed}. Осталось известных сообщений: {remaining}.',
    'Deleted: {confirmed}. Known messages left: {remaining}.',
  ],

  'actionDialog.publish.eyebrow': ['Публикация статьи', 'Publishing an article'],
  'actionDialog.publish.title': ['Опубликовать статью?', 'Publish the article?'],
  'actionDialog.publish.description': [
    'Статья «{article}» станет доступна на сайте. Также будет выполнена попытка публикации в Telegram и ВКонтакте; сбой отдельного канала будет показан явно.',
    'The article “{article}” will appear on the site. It will also be sent to Telegram and VK; if one of them fails, you will see it.',
  ],
  'actionDialog.publish.confirm': ['Опубликовать', 'Publish'],
  'actionDialog.publish.pending': ['Публикуем…', 'Publishing…'],
  'actionDialog.publish.failed': [
    'Публикацию не удалось подтвердить. Проверьте соединение и повторите попытку.',
    'The publication could not be confirmed. Check your connection and try again.',
  ],
  'actionDialog.republish.eyebrow': ['Повторная публикация', 'Publishing again'],
  'actionDialog.republish.title': ['Опубликовать повторно?', 'Publish again?'],
  'actionDialog.republish.description': [
    'Статья «{article}» будет принудительно отправлена повторно только в канал {channel}. На сайте статья останется опубликованной.',
    'The article “{article}” will be sent again to this channel only: {channel}. It stays published on the site.',
  ],
  'actionDialog.republish.looked': [
    'Ответ на прошлую отправку не пришёл. Я проверил канал: статью нужно отправить ещё раз.',
    'The last time no answer came. I have looked at the channel: the article has to be sent once more.',
  ],
  'actionDialog.republish.confirm': ['Отправить повторно', 'Send again'],
  'actionDialog.republish.pending': ['Отправляем…', 'Sending…'],
  'actionDialog.republish.failed': [
    'Повторную публикацию не удалось подтвердить. Проверьте соединение и повторите попытку.',
    'The new publication could not be confirmed. Check your connection and try again.',
  ],
  'actionDialog.delete.eyebrow': ['Удаление статьи', 'Deleting an article'],
  'actionDialog.delete.title': ['Удалить статью?', 'Delete the article?'],
  'actionDialog.delete.description': [
    'Статья «{article}» будет скрыта с сайта, затем удалены её публикации в Telegram и ВКонтакте. При отказе канала сведения сохранятся для продолжения удаления. Это действие нельзя отменить.',
    'The article “{article}” will be hidden from the site, and then its posts in Telegram and on VK will be deleted. If a channel refuses, you can go on with the deletion later. This can’t be undone.',
  ],
  'actionDialog.delete.instagram': [
    'Из Instagram публикация не удаляется: удалите её там сами.',
    'The post on Instagram isn’t deleted: delete it there yourself.',
  ],
  'actionDialog.delete.confirm': ['Удалить статью', 'Delete the article'],
  'actionDialog.delete.pending': ['Удаляем…', 'Deleting…'],
  'actionDialog.delete.failed': [
    'Удаление статьи не подтверждено. Проверьте соединение и повторите попытку.',
    'The deletion is not confirmed. Check your connection and try again.',
  ],
  'actionDialog.delete.success': ['Статья удалена', 'The article is deleted'],
  'actionDialog.review.eyebrow': ['Ручная проверка канала', 'Checking a channel by hand'],
  'actionDialog.review.title': ['Сверить результат отправки', 'Say what was sent'],
  'actionDialog.review.description': [
    'Статья «{article}». Ответ площадки не подтверждён. Сначала проверьте публикацию в указанном канале.',
    'The article “{article}”. The channel’s answer is not confirmed. First look for the post in the channel named here.',
  ],
  'actionDialog.review.confirm': ['Сохранить результат проверки', 'Save what I found'],
  'actionDialog.review.pending': ['Сохраняем…', 'Saving…'],
  'actionDialog.review.failed': [
    'Результат не подтверждён. Повторите тот же запрос либо закройте окно и откройте сверку заново.',
    'The result is not confirmed. Send the same again, or close the window and open the check anew.',
  ],

  'outcome.published': ['Статья опубликована на сайте', 'The article is published on the site'],
  'outcome.republished': [
    'Повторная публикация в {channel} завершена',
    'The article has been sent again: {channel}',
  ],
  'outcome.partial': [
    '{message}, но часть каналов вернула ошибку: {failures}',
    '{message}, but some channels have failed: {failures}',
  ],
  'outcome.channelFailure': ['{channel}: {error}', '{channel}: {error}'],
  'outcome.savedDraftPublishFailed': [
    'Черновик создан, но публикацию подтвердить не удалось. Он сохранён в списке для безопасного повтора.',
    'The draft is created, but its publication could not be confirmed. It stays in the list, where you can safely try again.',
  ],
  'outcome.publishFailed': [
    'Не удалось опубликовать статью. Проверьте соединение и повторите попытку.',
    'The article could not be published. Check your connection and try again.',
  ],

  'review.open': ['Сверить публикацию', 'Check the post'],
  'review.verifyPoll': ['Проверить опрос в ВК', 'Check the poll on VK'],
  'review.channel': ['Канал и попытка публикации', 'Channel and attempt'],
  'review.part': ['Проверяем часть {part} из {total}.', 'Checking part {part} of {total}.'],
  'review.known': ['Уже сохранённые номера сообщений:', 'Message numbers that are already known:'],
  'review.noResume': [
    'Продолжение этой версии остановлено. Сверка сохранит найденные сообщения без дальнейшей отправки.',
    'Nothing more of this version will be sent. The check only keeps the messages that you have found.',
  ],
  'review.pollExplanation': [
    'ВК не подтвердил результат создания опроса. Проверьте опрос в указанном сообществе и укажите его ID. Отсутствие записи на стене не означает, что опрос не создан.',
    'VK has not confirmed that the poll was created. Look for the poll in the community named here and enter its ID. A wall without a post doesn’t mean that there is no poll.',
  ],
  'review.pollId': ['ID созданного опроса ВК', 'ID of the VK poll'],
  'review.pollIdMissing': ['Сначала укажите ID опроса цифрами.', 'Enter the ID of the poll in digits first.'],
  'review.pollUnavailable': [
    'Исходные параметры этой попытки не сохранились. Проверить соответствие опроса автоматически нельзя; повторная отправка остаётся остановленной.',
    'What this attempt was made of has not been kept. No poll can be compared with it, and nothing will be sent again.',
  ],
  'review.complete': [
    'Все части уже записаны. Подтвердите завершение после проверки канала.',
    'All parts are already recorded. Look at the channel, then confirm that this is finished.',
  ],
  'review.result': ['Что удалось проверить', 'What you have found'],
  'review.received': ['Эта часть опубликована', 'This part is published'],
  'review.absent': ['Эта часть точно не опубликована', 'This part is certainly not published'],
  'review.links': [
    'Ссылки на сообщения этой части, каждая с новой строки. Ожидается сообщений: {count}. Для альбома нужны ссылки на все элементы.',
    'Links to the messages of this part, each on a line of its own. Messages expected: {count}. An album needs the links to all of its items.',
  ],
  'review.pollConfirmation': [
    'Я проверил сообщество, вопрос и варианты ответа и указал ID именно этого опроса.',
    'I have checked the community, the question and the answers, and this is the ID of that very poll.',
  ],
  'review.confirmation': [
    'Я дождался завершения отправки, проверил указанный канал и подтверждаю выбранный результат, текст и все вложения этой части.',
    'I have waited for the sending to end and checked the channel named here, and I confirm the result, the text and all attachments of this part.',
  ],
  'review.pollConsequence': [
    'Сервер сверит опрос с ВК. Совпавший открытый опрос будет использован при продолжении публикации. Закрытый, просроченный или отменённый останется сохранённым без отправки.',
    'The service compares the poll with VK. An open one that matches is used when publishing goes on. One that is closed, out of date or cancelled is kept and not sent.',
  ],
  'review.consequence': [
    'Это ручное решение по вашей проверке. Непроверенную отправку оставьте без изменений. После сохранения недостающие части смогут отправляться по расписанию; уже записанные повторяться не будут.',
    'This is a decision by hand, on what you have found. Leave what you haven’t checked as it is. Once it is saved, missing parts can be sent on schedule; recorded ones are never sent again.',
  ],
  'review.instagramElsewhere': [
    'Здесь сверять нечего: публикацию в Instagram сверяют в окне Instagram этой статьи.',
    'There is nothing to check here: posts on Instagram are checked in this article’s Instagram window.',
  ],
  'review.empty': [
    'Публикаций для сверки сейчас нет. Закройте окно и обновите список.',
    'There is nothing to check just now. Close the window and refresh the list.',
  ],
  'review.stale': [
    'Состояние изменилось. Закройте окно и откройте сверку заново.',
    'Something has changed. Close the window and open the check anew.',
  ],
  'review.invalid': [
    'Проверьте подтверждение и ссылки: нужен указанный канал и все сообщения выбранной части без повторов и параметров в адресе.',
    'Check the confirmation and the links: they must lead to the channel named here and to all messages of this part, none twice and none with parameters in its address.',
  ],
  'review.saved.sent': [
    'Результат публикации сохранён по вашей проверке.',
    'The result is saved as you have found it.',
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
