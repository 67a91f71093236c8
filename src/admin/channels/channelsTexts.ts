import { defineTexts } from '@/lib/texts'

export default defineTexts('adminChannels', {
  title: ['Каналы публикации', 'Publishing channels'],
  refresh: ['Обновить', 'Refresh'],
  refreshing: ['Обновляем…', 'Refreshing…'],
  eyebrow: ['Сайт и соцсети', 'Site and social networks'],
  heading: ['От разрешений до публикаций', 'From permissions to posts'],
  description: [
    'Здесь собрано всё о каналах, куда выходят новости Kivrel: подключение, выданные права, правила публикации и последние сообщения.',
    'All about the channels that carry the news of Kivrel: connection, granted rights, publishing rules and the latest messages.',
  ],
  loading: ['Проверяем каналы…', 'Checking the channels…'],
  stale: ['Показаны ранее загруженные данные.', 'What was loaded before is shown.'],
  'error.load': [
    'Не удалось проверить каналы. Проверьте подключение и повторите.',
    'The channels could not be checked. Check your connection and try again.',
  ],
  'error.forbidden': ['Нет доступа к каналам публикации.', 'You have no access to the publishing channels.'],

  tabs: ['Каналы', 'Channels'],
  'tab.overview': ['Обзор', 'Overview'],
  'tab.telegram': ['Telegram', 'Telegram'],
  'tab.vk': ['ВКонтакте', 'VK'],
  'tab.max': ['MAX', 'MAX'],
  'tab.instagram': ['Instagram', 'Instagram'],

  empty: ['Внешние каналы не подключены', 'No outside channel is connected'],
  emptyHint: [
    'Новости выходят только на сайте. Откройте вкладку канала, чтобы увидеть, чего не хватает для подключения.',
    'News appear only on the site. Open the tab of a channel to see what it lacks.',
  ],
  'website.title': ['Сайт', 'Site'],
  'website.published': ['Опубликовано статей: {count}', 'Articles published: {count}'],
  openArticles: ['Перейти к статьям', 'Go to the articles'],
  'state.works': ['Работает', 'Works'],
  'state.unavailable': ['Недоступен', 'Not available'],
  'state.connected': ['Подключён', 'Connected'],
  'state.disconnected': ['Не подключён', 'Not connected'],
  noName: ['Название не получено', 'Its name is not known'],
  open: ['Открыть', 'Open'],
  'rules.title': ['Общие правила', 'Common rules'],
  'rules.description': ['Действуют для всех каналов сразу.', 'They hold for all channels at once.'],

  connection: ['Подключение', 'Connection'],
  bot: ['Бот', 'Bot'],
  channel: ['Канал', 'Channel'],
  group: ['Сообщество', 'Community'],
  subscribers: ['Подписчики', 'Subscribers'],
  openChannel: ['Открыть канал', 'Open the channel'],
  'telegram.hint': [
    'Бот должен быть администратором канала с правом публиковать сообщения.',
    'The bot has to be an administrator of the channel who may publish messages.',
  ],
  ownerOnly: [
    'Подключать и отключать этот канал может только владелец.',
    'Only the owner can connect and disconnect this channel.',
  ],
  'instagram.hint': [
    'Предпросмотр и одобрение каждой публикации находятся в карточке статьи.',
    'Each post is previewed and approved at its article.',
  ],

  permissions: ['Выданные права', 'Granted rights'],
  granted: ['есть', 'granted'],
  missing: ['нет', 'missing'],
  'perm.canPostMessages': ['Публиковать сообщения', 'Publish messages'],
  'perm.canEditChannelMessages': ['Изменять сообщения', 'Edit messages'],
  'perm.canPinMessages': ['Закреплять сообщения', 'Pin messages'],
  'perm.canDeleteMessages': ['Удалять сообщения', 'Delete messages'],
  'perm.canWrite': ['Публиковать сообщения', 'Publish messages'],
  'perm.canEdit': ['Изменять сообщения', 'Edit messages'],
  'perm.canPin': ['Закреплять сообщения', 'Pin messages'],
  'vk.scope.wall': ['Записи на стене', 'Posts on the wall'],
  'vk.scope.photos': ['Фотографии', 'Photos'],
  'vk.scope.video': ['Видео', 'Videos'],

  'max.notConfigured': [
    'На сервере не заданы ключ бота и канал MAX.',
    'The key of the bot and the MAX channel are not set on the server.',
  ],
  'max.rules': ['Правила публикации', 'Publishing rules'],
  'max.webhook': ['Входящие события', 'Incoming events'],
  'max.webhookNoSecret': [
    'На сервере не задан секрет подписки',
    'The secret of the subscription is not set on the server',
  ],
  'max.webhookUnknown': ['Состояние подписки не получено', 'The state of the subscription is not known'],
  'max.webhookOn': ['Подписка активна', 'The subscription is active'],
  'max.webhookOff': ['Подписка не оформлена', 'There is no subscription'],
  'max.webhookHint': [
    'Через подписку MAX сообщает серверу о новых сообщениях и командах боту.',
    'By the subscription MAX tells the server of new messages and of commands to the bot.',
  ],
  'max.subscribe': ['Оформить подписку', 'Subscribe'],
  'max.resubscribe': ['Оформить заново', 'Subscribe anew'],
  'max.subscribed': ['Подписка оформлена.', 'Subscribed.'],
  'max.recent': ['Последние сообщения канала', 'Latest messages of the channel'],
  'max.noMessages': ['В канале пока нет сообщений.', 'There are no messages in the channel yet.'],
  'max.noText': ['Сообщение без текста', 'A message without text'],
  'max.views': ['просмотров: {count}', 'views: {count}'],
  'max.openPost': ['Открыть', 'Open'],

  'max.send': ['Своё сообщение в канал', 'A message of your own'],
  'max.sendLabel': ['Текст сообщения', 'Text of the message'],
  'max.sendAck': [
    'Понимаю, что сообщение сразу увидят все подписчики канала.',
    'I understand that all subscribers of the channel will see the message at once.',
  ],
  'max.missing.text': ['Сначала напишите сообщение.', 'Write the message first.'],
  'max.missing.shorter': [
    'Сообщение слишком длинное: в нём может быть до 4000 знаков.',
    'The message is too long: it can have up to 4000 characters.',
  ],
  'max.missing.tick': [
    'Сначала отметьте, что сообщение увидят все.',
    'First confirm that everybody will see it.',
  ],
  'max.sendAction': ['Отправить в канал', 'Send to the channel'],
  'max.sending': ['Отправляем…', 'Sending…'],
  'max.sent': ['Сообщение опубликовано в канале.', 'The message is in the channel.'],
  'max.sentBefore': [
    'Сообщение опубликовано в канале. Возможно, оно вышло ещё при первой отправке: {time}.',
    'The message is in the channel. It may have appeared when it was first sent: {time}.',
  ],
  'max.unclear': [
    'MAX не ответил, и сообщение могло уже выйти. Посмотрите последние сообщения канала. Если его там нет, отправьте тот же текст ещё раз: дважды он не выйдет.',
    'MAX has not answered, and the message may be out already. Look at the latest messages of the channel. If it isn’t there, send the same text again: it won’t appear twice.',
  ],

  'max.error.notConfigured': ['MAX не настроен на сервере.', 'MAX is not set up on the server.'],
  'max.error.webhookNotConfigured': [
    'На сервере не задан секрет подписки MAX.',
    'The secret of the MAX subscription is not set on the server.',
  ],
  'max.error.rateLimited': [
    'MAX ограничил частоту запросов. Повторите позже.',
    'MAX takes no more requests for now. Try again later.',
  ],
  'max.error.input': [
    'Проверьте текст сообщения: он пуст или слишком длинный.',
    'Check the text of the message: it is empty or too long.',
  ],
  'max.error.generic': [
    'MAX не ответил. Проверьте состояние и повторите.',
    'MAX has not answered. Check the state and try again.',
  ],

  'save.title': ['Несохранённые правила', 'Unsaved rules'],
  'save.ack': [
    'Понимаю, что изменение сразу влияет на публикации.',
    'I understand that the change affects posts at once.',
  ],
  'save.action': ['Сохранить изменения: {count}', 'Save changes: {count}'],
  'save.saving': ['Сохраняем…', 'Saving…'],
  'save.cancel': ['Отменить', 'Cancel'],
})
