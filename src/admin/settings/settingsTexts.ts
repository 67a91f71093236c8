import { defineTexts } from '@/lib/texts'

export default defineTexts('adminSettings', {
  title: ['Настройки сервиса', 'Service settings'],
  back: ['К обзору', 'Dashboard'],
  refresh: ['Обновить снимок', 'Refresh snapshot'],
  save: ['Сохранить изменения', 'Save changes'],
  reset: ['Отменить правки', 'Discard edits'],

  eyebrow: ['Управляемый контракт', 'Managed contract'],
  heading: ['Настройки без скрытой перезаписи', 'Settings without hidden overwriting'],
  intro: [
    'Экран показывает только проверенный серверный снимок и отправляет только изменённые поля. Версия снимка защищает изменения другого администратора.',
    'This screen shows only a checked snapshot of the service and sends only the fields that were changed. The version of the snapshot protects what another administrator has changed.',
  ],
  'snapshot.label': ['Версия API', 'API version'],

  'loading.title': ['Загружаем настройки сервера', 'Loading the settings of the service'],
  'loading.description': [
    'Проверяем административную сессию, схему ответа и версию снимка.',
    'Checking your sign-in, the form of the reply and the version of the snapshot.',
  ],
  'error.title': ['Настройки недоступны', 'The settings are not available'],
  'error.forbidden': [
    'У этой роли нет права изменять системные настройки.',
    'This role may not change the system settings.',
  ],
  'error.conflict': [
    'После загрузки снимка настройки изменил другой администратор. Текущие правки не отправлены; загрузите свежий снимок и внесите их повторно.',
    'Another administrator has changed the settings since the snapshot was loaded. Your edits were not sent; load a fresh snapshot and enter them again.',
  ],
  'error.validation': [
    'Сервер отклонил значения. Проверьте допустимые диапазоны и повторите.',
    'The service has refused the values. Check the ranges and try again.',
  ],
  'error.rateLimited': [
    'Слишком много запросов. Подождите и повторите.',
    'Too many requests. Wait a moment and try again.',
  ],
  'error.server': [
    'Сервис настроек временно недоступен. Повторите позже.',
    'The settings service is unavailable at the moment. Try again later.',
  ],
  'error.network': [
    'Нет связи с сервером. Проверьте подключение и повторите.',
    'The service can’t be reached. Check your connection and try again.',
  ],
  'error.invalidResponse': [
    'Сервер вернул несогласованный снимок. Эти данные не были показаны.',
    'The service returned an inconsistent snapshot. It is not shown.',
  ],
  'error.generic': [
    'Настройки не удалось получить. Повторите попытку.',
    'The settings could not be loaded. Try again.',
  ],
  'error.unclear': [
    'Сервер не подтвердил сохранение. Правки остались в форме: перед новой отправкой экран проверит, не применены ли они уже.',
    'The service has not confirmed the save. Your edits are still in the form: before they are sent again, this screen checks whether they apply already.',
  ],
  'warning.staleTitle': ['Показан последний проверенный снимок', 'The last checked snapshot is shown'],
  'conflict.title': ['Снимок устарел', 'The snapshot is outdated'],
  'conflict.reload': ['Загрузить свежий снимок', 'Load a fresh snapshot'],
  'notice.saved': ['Сохранено полей: {count}', 'Fields saved: {count}'],

  'validation.amountRange': [
    'Проверьте суммы: обе должны быть от 100 до 100 000 ₽, а минимум не больше максимума.',
    'Check the amounts: both must be from 100 to 100,000 ₽, and the lowest not above the highest.',
  ],
  'validation.problemLabel': [
    'Название каждой категории должно содержать от 2 до 80 символов без пробелов по краям.',
    'The name of each category must have 2 to 80 characters, without spaces at either end.',
  ],
  'validation.problemRequired': [
    'Хотя бы одна категория проблемы должна оставаться включённой.',
    'At least one category must stay on.',
  ],
  'validation.limitRange': [
    'Проверьте числовые лимиты и допустимые диапазоны.',
    'Check the limits and their ranges.',
  ],
  'validation.invalid': [
    'Проверьте заполненные значения перед сохранением.',
    'Check the values before you save.',
  ],

  'settlement.title': ['Расчёты и суммы', 'Settlement and amounts'],
  'settlement.description': [
    'Финансовая модель доступна только для чтения; границы суммы заявки можно менять.',
    'How people settle can only be read; the limits for the amount of a request can be changed.',
  ],
  'settlement.direct': ['Прямой расчёт между пользователями', 'People settle directly with each other'],
  'settlement.directDescription': [
    'Kivrel не принимает деньги и не удерживает комиссию. Сервис хранит согласованную сумму и подтверждения участников.',
    'Kivrel takes no money and no commission. The service keeps the agreed amount and what both sides have confirmed.',
  ],
  'settlement.commission': ['Комиссия платформы: {count}%', 'Platform commission: {count}%'],
  'field.minAmount': ['Минимальная сумма заявки (₽)', 'Lowest amount of a request (₽)'],
  'field.maxAmount': ['Максимальная сумма заявки (₽)', 'Highest amount of a request (₽)'],
  'field.amountRange': [
    'От 100 до 100 000 ₽; минимум не может быть больше максимума.',
    'From 100 to 100,000 ₽; the lowest can’t be above the highest.',
  ],

  'limits.title': ['Лимиты заявок', 'Limits of requests'],
  'limits.description': [
    'Сервер проверяет целые значения и применяет их к новым операциям.',
    'The service checks that these are whole numbers and applies them to whatever is new.',
  ],
  'field.maxRequestsPerDay': ['Заявок в день на пользователя', 'Requests a day for each user'],
  'field.oneActiveRequest': [
    'Одновременно допускается одна незавершённая заявка.',
    'Only one of them can be unfinished at a time.',
  ],
  'field.autoCancelHours': ['Автоотмена заявки (часы)', 'A request cancels itself after (hours)'],
  'field.hoursRange': [
    'От 1 до 24 часов. По истечении срока поиск помощи закрывается автоматически.',
    'From 1 to 24 hours. Then the search for help closes by itself.',
  ],
  'field.abandonedRequestHours': [
    'Закрытие брошенной принятой заявки (часы)',
    'An abandoned request closes after (hours)',
  ],
  'field.abandonedRequestHint': [
    'От 1 до 168 часов с последней активности помощника и автора.',
    'From 1 to 168 hours since helper and author were last active.',
  ],

  'problemTypes.title': ['Категории проблем', 'Categories of trouble'],
  'problemTypes.description': [
    'Идентификатор и значок фиксированы контрактом. Название можно изменить, категорию — временно выключить.',
    'Id and sign are fixed. The name can be changed, and a category can be switched off for a while.',
  ],
  'problemTypes.enabledLabel': ['Категория «{name}» включена', 'Category “{name}” is on'],
  'problemTypes.nameLabel': ['Название категории {name}', 'Name of the category {name}'],
  'problemTypes.battery': ['Аккумулятор', 'Battery'],
  'problemTypes.fuel': ['Топливо', 'Fuel'],
  'problemTypes.tire': ['Колесо или шина', 'Wheel or tyre'],
  'problemTypes.towing': ['Буксировка', 'Towing'],
  'problemTypes.sober_driver': ['Трезвый водитель', 'Sober driver'],
  'problemTypes.road_conflict': ['Конфликт на дороге', 'Conflict on the road'],
  'problemTypes.other': ['Другая проблема', 'Something else'],

  'moderation.title': ['Модерация жалоб', 'Moderation of complaints'],
  'moderation.description': [
    'Порог создаёт сигнал администратору, но не блокирует пользователя автоматически.',
    'At the threshold administrators get a signal; nobody is blocked by itself.',
  ],
  'field.reportAlerts': ['Сигнал при достижении порога', 'Signal at the threshold'],
  'field.reportAlertsDescription': [
    'Показывать администраторам накопленные жалобы.',
    'Show administrators the complaints that have gathered.',
  ],
  'field.reportsToBlock': ['Жалоб до сигнала', 'Complaints before the signal'],
  'field.manualModeration': [
    'Допустимо от 1 до 100; решение о блокировке остаётся ручным.',
    'From 1 to 100; whether somebody is blocked, a person decides.',
  ],

  'operations.title': ['Операционный режим', 'Operation'],
  'operations.description': [
    'Эти переключатели влияют на новые заявки и регистрации.',
    'These switches act on new requests and registrations.',
  ],
  'field.maintenanceMode': ['Приостановить новые заявки', 'Pause new requests'],
  'field.maintenanceDescription': [
    'Действующие чаты, уведомления и звонки продолжают работать.',
    'Chats, notifications and calls go on.',
  ],
  'field.registrationOpen': ['Регистрация открыта', 'Registration is open'],
  'field.registrationDescription': [
    'Закрытие не завершает существующие пользовательские сессии.',
    'Closing it signs nobody out.',
  ],
  'field.fuelCatalogueRefreshEnabled': ['Обновлять АЗС ежемесячно', 'Renew fuel stations every month'],
  'field.fuelCatalogueRefreshDescription': [
    'Обновление 1-го числа в 04:00 по Москве, с повтором при сбоях. После отключения уже начатый пакет завершится.',
    'On the 1st at 04:00 Moscow time, and again after a failure. A batch that has begun is finished even when this is switched off.',
  ],

  'news.title': ['Новости', 'News'],
  'news.description': [
    'Сбор автоновостей в черновики и дневная автопубликация на сайте, в Telegram и ВКонтакте.',
    'News collected into drafts, and published by day on the site, in Telegram and on VK.',
  ],
  'news.collector': ['Сбор новостей', 'Collect news'],
  'news.collectorDescription': [
    'В 9, 12, 15 и 18 часов по Москве свежие новости попадают в черновики.',
    'At 9, 12, 15 and 18 o’clock Moscow time fresh news become drafts.',
  ],
  'news.autoPublish': ['Автопубликация днём', 'Publish by day'],
  'news.autoPublishDescription': [
    'С 8 до 22 часов по Москве каждый сбор публикует одну новость с картинкой. Выключено — публикует человек кнопками бота или в разделе «Статьи».',
    'From 8 to 22 o’clock Moscow time each collection publishes one item with a picture. When off, a person publishes with the buttons of the bot or under “Articles”.',
  ],
  'news.projectEditorial': ['Из жизни проекта', 'From the life of the project'],
  'news.projectEditorialDescription': [
    'Публиковать только после серверной проверки фактов, доступности функции и медиа. Без подтверждения редактор пропускает слот.',
    'Published only after the service has checked the facts, the feature and the media. Without that the slot stays empty.',
  ],
  'news.maxPublication': ['Публикация в канал MAX', 'Publish in the MAX channel'],
  'news.maxPublicationDescription': [
    'Новости и материалы проекта уходят в {channel} вместе с Telegram и ВК. Выключение останавливает новые отправки, уже отправленное не теряется.',
    'News and posts about the project go to {channel}, as they do to Telegram and VK. Switching it off stops new posts; what has been sent stays.',
  ],
  'news.maxDailyLimit': ['Постов в MAX за сутки', 'MAX posts a day'],
  'news.maxDailyLimitDescription': [
    'Сверх лимита пост в MAX ждёт следующего окна, остальные каналы публикуются как обычно.',
    'Beyond it a MAX post waits for the next slot; the other channels go on as usual.',
  ],
  'news.projectEditorialReady': [
    'Готово к публикации: {ready} из {total}.',
    'Ready to be published: {ready} of {total}.',
  ],
  'news.projectEditorialFactOk': ['факт подтверждён', 'fact confirmed'],
  'news.projectEditorialFactMissing': ['факт не подтверждён', 'fact not confirmed'],
  'news.projectEditorialMediaOk': ['картинка просмотрена', 'picture reviewed'],
  'news.projectEditorialMediaMissing': ['картинки нет', 'no picture'],
  'news.projectEditorialNoChecks': [
    'Проверок ещё не было. Суточная проверка фактов идёт в 08:40 МСК, до слота публикации.',
    'Nothing has been checked yet. Facts are checked every day at 08:40 Moscow time, before the slot for publishing.',
  ],

  'assistant.title': ['Серверный контур ассистента', 'The assistant on the service'],
  'assistant.description': [
    'Включение ИИ-помощника и суточные лимиты ответов: для Gold и Diamond — отдельно, бесплатный тариф — не больше 5 ответов в сутки.',
    'Whether the AI assistant is on, and how many answers a day it gives: Gold and Diamond have limits of their own, the free tier gets 5 at most.',
  ],
  'assistant.runtime': ['ИИ-помощник включён', 'The AI assistant is on'],
  'assistant.runtimeDescription': [
    'Выключение сразу останавливает новые ответы. Включение работает, только когда на сервере настроен провайдер и пройден его проверочный запуск.',
    'Switching it off stops new answers at once. Switching it on works only when a provider is set up on the service and has passed its trial run.',
  ],
  'assistant.supportAutoReply': ['Автоответы ИИ в поддержке', 'AI answers in support'],
  'assistant.supportAutoReplyDescription': [
    'ИИ сам отвечает на обычные вопросы, если ответ есть в справочнике, и присылает вам копию в Telegram. Жалобы, претензии и всё неясное ждут вашей кнопки.',
    'The AI answers ordinary questions by itself when the reference has the answer, and sends you a copy in Telegram. Complaints, claims and whatever is unclear wait for your button.',
  ],
  'assistant.dailyLimit': ['Лимит ответов в сутки для Gold', 'Answers a day for Gold'],
  'assistant.dailyLimitHint': [
    'От 1 до 200. Бесплатный тариф получает не больше 5 и не больше этого лимита.',
    'From 1 to 200. The free tier gets 5 at most, and never more than this.',
  ],
  'assistant.diamondDailyLimit': ['Лимит ответов в сутки для Diamond', 'Answers a day for Diamond'],
  'assistant.diamondDailyLimitHint': [
    'Бриллиантовый статус выдаёт админ. По умолчанию 100; можно указать любое число от 1 до 100 000.',
    'An administrator grants the diamond status. It is 100 unless changed; any number from 1 to 100,000 will do.',
  ],
  'assistant.apiVersion': ['Версия API', 'API version'],
  'assistant.readOnly': [
    'Потолок расходов на ИИ задаётся на сервере в профиле провайдера; баланс DeepSeek пополняет владелец.',
    'How much AI may cost is set on the service, in the profile of the provider; the owner tops up the DeepSeek balance.',
  ],

  'footer.unsaved': ['Есть несохранённые правки', 'There are unsaved edits'],
  'footer.unsavedDescription': [
    'Изменённых групп полей: {count}. Перед отправкой будет показано подтверждение.',
    'Groups of fields changed: {count}. You will be asked before they are sent.',
  ],
  'footer.saved': ['Снимок не изменён', 'The snapshot is unchanged'],
  'footer.savedDescription': [
    'Локальная форма совпадает с проверенным серверным снимком.',
    'The form is the same as the checked snapshot of the service.',
  ],

  'dialog.eyebrow': ['Операционное изменение', 'Change of operation'],
  'dialog.title': ['Подтвердите настройки', 'Confirm the settings'],
  'dialog.description': [
    'Будут отправлены только изменённые группы полей: {count}.',
    'Only the groups of fields that were changed will be sent: {count}.',
  ],
  'dialog.confirm': ['Применить изменения', 'Apply changes'],
  'dialog.pending': ['Применяем…', 'Applying…'],
  'dialog.acknowledge': [
    'Я проверил значения и понимаю, что они повлияют на новые операции сервиса.',
    'I have checked the values and understand that they will act on whatever is new in the service.',
  ],
  'changed.on': ['включено', 'on'],
  'changed.off': ['выключено', 'off'],
  'changed.paused': ['приостановлен', 'paused'],
  'changed.taken': ['открыт', 'accepted'],
  'changed.name': ['«{name}»', '“{name}”'],
  'changed.abandonedRequestHours': ['Срок закрытия брошенной заявки', 'An abandoned request closes after'],
  'changed.assistantDailyTurnLimit': ['Дневной лимит ИИ (Gold)', 'AI answers a day (Gold)'],
  'changed.assistantDiamondDailyTurnLimit': ['Дневной лимит ИИ (Diamond)', 'AI answers a day (Diamond)'],
  'changed.assistantRuntimeEnabled': ['Работа ИИ-помощника', 'AI assistant'],
  'changed.autoCancelHours': ['Срок автоотмены', 'A request cancels itself after'],
  'changed.fuelCatalogueRefreshEnabled': ['Ежемесячное обновление АЗС', 'Monthly renewal of fuel stations'],
  'changed.maintenanceMode': ['Приём новых заявок', 'New requests'],
  'changed.maxAmount': ['Максимальная сумма заявки', 'Highest amount of a request'],
  'changed.maxPublicationDailyLimit': ['Лимит постов в MAX', 'Limit of MAX posts'],
  'changed.maxPublicationEnabled': ['Публикация в MAX', 'Publishing in MAX'],
  'changed.maxRequestsPerDay': ['Дневной лимит заявок', 'Requests a day'],
  'changed.minAmount': ['Минимальная сумма заявки', 'Lowest amount of a request'],
  'changed.newsAutoPublishEnabled': ['Автопубликация новостей', 'Publishing news by day'],
  'changed.newsCollectorEnabled': ['Сбор новостей', 'Collecting news'],
  'changed.problemTypes': ['Категории проблем', 'Categories of trouble'],
  'changed.projectEditorialEnabled': ['Редактор «Из жизни проекта»', '“From the life of the project”'],
  'changed.registrationOpen': ['Доступность регистрации', 'Registration'],
  'changed.reportAlerts': ['Сигналы о жалобах', 'Signals about complaints'],
  'changed.reportsToBlock': ['Порог жалоб', 'Threshold of complaints'],
  'changed.supportAutoReplyEnabled': ['Автоответы ИИ в поддержке', 'AI answers in support'],
})
