import { defineTexts } from '@/lib/texts'

export default defineTexts('adminChannels', {
  title: ['Каналы публикации', 'Channels'],
  refresh: ['Обновить', 'Refresh'],
  refreshing: ['Обновляем…', 'Refreshing…'],
  eyebrow: ['Сайт и соцсети', 'Site and social networks'],
  heading: ['От разрешений до публикаций', 'From permissions to posts'],
  description: [
    'Здесь собрано всё о каналах, куда выходят новости Kivrel: подключение, выданные права, правила публикации и последние сообщения.',
    'Everything about the channels that carry Kivrel news: connections, permissions, publishing rules and the latest messages.',
  ],
  loading: ['Проверяем каналы…', 'Checking the channels…'],
  stale: ['Показаны ранее загруженные данные.', 'Showing the data loaded earlier.'],
  'error.load': [
    'Не удалось проверить каналы. Проверьте подключение и повторите.',
    'The channels could not be checked. Check your connection and try again.',
  ],
  'error.forbidden': [
    'Нет доступа к каналам публикации.',
    'You don’t have access to the publishing channels.',
  ],

  tabs: ['Каналы', 'Channels'],
  'tab.overview': ['Обзор', 'Overview'],
  'tab.telegram': ['Telegram', 'Telegram'],
  'tab.vk': ['ВКонтакте', 'VK'],
  'tab.max': ['MAX', 'MAX'],
  'tab.instagram': ['Instagram', 'Instagram'],

  empty: ['Внешние каналы не подключены', 'No external channels connected'],
  emptyHint: [
    'Новости выходят только на сайте. Откройте вкладку канала, чтобы увидеть, чего не хватает для подключения.',
    'News is published only on the site. Open a channel’s tab to see what it needs before it can be connected.',
  ],
  'website.title': ['Сайт', 'Site'],
  'website.published': ['Опубликовано статей: {count}', 'Articles published: {count}'],
  openArticles: ['Перейти к статьям', 'Go to the articles'],
  'state.works': ['Работает', 'Working'],
  'state.unavailable': ['Недоступен', 'Unavailable'],
  'state.connected': ['Подключён', 'Connected'],
  'state.disconnected': ['Не подключён', 'Not connected'],
  noName: ['Название не получено', 'Name not available'],
  open: ['Открыть', 'Open'],
  'rules.title': ['Общие правила', 'General rules'],
  'rules.description': ['Действуют для всех каналов сразу.', 'These apply to all channels at once.'],

  connection: ['Подключение', 'Connection'],
  bot: ['Бот', 'Bot'],
  channel: ['Канал', 'Channel'],
  group: ['Сообщество', 'Community'],
  subscribers: ['Подписчики', 'Subscribers'],
  openChannel: ['Открыть канал', 'Open channel'],
  'telegram.hint': [
    'Бот должен быть администратором канала с правом публиковать сообщения.',
    'The bot must be a channel administrator with permission to publish messages.',
  ],
  ownerOnly: [
    'Подключать и отключать этот канал может только владелец.',
    'Only the owner can connect or disconnect this channel.',
  ],
  'instagram.hint': [
    'Предпросмотр и одобрение каждой публикации находятся в карточке статьи.',
    'You can preview and approve each post from its article.',
  ],

  permissions: ['Выданные права', 'Permissions'],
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
    'The bot key and the MAX channel are not set on the server.',
  ],
  'max.rules': ['Правила публикации', 'Publishing rules'],
  'max.webhook': ['Входящие события', 'Incoming events'],
  'max.webhookNoSecret': [
    'На сервере не задан секрет подписки',
    'The subscription secret is not set on the server',
  ],
  'max.webhookUnknown': ['Состояние подписки не получено', 'The subscription status is not available'],
  'max.webhookOn': ['Подписка активна', 'The subscription is active'],
  'max.webhookOff': ['Подписка не оформлена', 'There is no subscription'],
  'max.webhookHint': [
    'Через подписку MAX сообщает серверу о новых сообщениях и командах боту.',
    'The subscription lets MAX notify the server about new messages and bot commands.',
  ],
  'max.subscribe': ['Оформить подписку', 'Subscribe'],
  'max.resubscribe': ['Оформить заново', 'Subscribe again'],
  'max.subscribed': ['Подписка оформлена.', 'Subscribed.'],
  'max.recent': ['Последние сообщения канала', 'Latest channel messages'],
  'max.noMessages': ['В канале пока нет сообщений.', 'There are no messages in the channel yet.'],
  'max.noText': ['Сообщение без текста', 'Message without text'],
  'max.views': ['просмотров: {count}', 'views: {count}'],
  'max.openPost': ['Открыть', 'Open'],

  'max.send': ['Своё сообщение в канал', 'Send your own message'],
  'max.sendLabel': ['Текст сообщения', 'Message text'],
  'max.sendAck': [
    'Понимаю, что сообщение сразу увидят все подписчики канала.',
    'I understand that all subscribers of the channel will see the message at once.',
  ],
  'max.missing.text': ['Сначала напишите сообщение.', 'Write the message first.'],
  'max.missing.shorter': [
    'Сообщение слишком длинное: в нём может быть до 4000 знаков.',
    'The message is too long: the limit is 4000 characters.',
  ],
  'max.missing.tick': [
    'Сначала отметьте, что сообщение увидят все.',
    'First tick the box to confirm that everybody will see it.',
  ],
  'max.sendAction': ['Отправить в канал', 'Send to the channel'],
  'max.sending': ['Отправляем…', 'Sending…'],
  'max.sent': ['Сообщение опубликовано в канале.', 'The message has been posted in the channel.'],
  'max.sentBefore': [
    'Сообщение опубликовано в канале. Возможно, оно вышло ещё при первой отправке: {time}.',
    'The message has been posted in the channel. It may already have appeared when you first sent it: {time}.',
  ],
  'max.unclear': [
    'MAX не ответил, и сообщение могло уже выйти. Посмотрите последние сообщения канала. Если его там нет, отправьте тот же текст ещё раз: дважды он не выйдет.',
    'MAX didn’t respond, and the message may already have been posted. Check the latest channel messages. If it isn’t there, send the same text again: it won’t be posted twice.',
  ],

  'max.error.notConfigured': ['MAX не настроен на сервере.', 'MAX is not set up on the server.'],
  'max.error.webhookNotConfigured': [
    'На сервере не задан секрет подписки MAX.',
    'The MAX subscription secret is not set on the server.',
  ],
  'max.error.rateLimited': [
    'MAX ограничил частоту запросов. Повторите позже.',
    'MAX is limiting requests right now. Try again later.',
  ],
  'max.error.input': [
    'Проверьте текст сообщения: он пуст или слишком длинный.',
    'Check the message text: it is empty or too long.',
  ],
  'max.error.generic': [
    'MAX не ответил. Проверьте состояние и повторите.',
    'MAX didn’t respond. Check the status and try again.',
  ],

  'save.title': ['Несохранённые правила', 'Unsaved rules'],
  'save.ack': [
    'Понимаю, что изменение сразу влияет на публикации.',
    'I understand that this change affects posts immediately.',
  ],
  'save.action': ['Сохранить изменения: {count}', 'Save changes: {count}'],
  'save.saving': ['Сохраняем…', 'Saving…'],
  'save.cancel': ['Отменить', 'Cancel'],
})
