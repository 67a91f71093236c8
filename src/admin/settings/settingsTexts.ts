import { defineTexts } from '@/lib/texts'

export default defineTexts('adminSettings', {
  title: ['Настройки сервиса', 'Settings'],
  back: ['К обзору', 'Dashboard'],
  refresh: ['Обновить снимок', 'Refresh snapshot'],
  save: ['Сохранить изменения', 'Save changes'],
  reset: ['Отменить правки', 'Discard changes'],

  eyebrow: ['Управляемый контракт', 'Managed settings'],
  heading: ['Настройки без скрытой перезаписи', 'Settings without hidden overwrites'],
  intro: [
    'Экран показывает только проверенный серверный снимок и отправляет только изменённые поля. Версия снимка защищает изменения другого администратора.',
    'This screen shows only a verified snapshot from the service and sends only the fields you have changed. The snapshot version protects changes made by other administrators.',
  ],
  'snapshot.label': ['Версия API', 'API version'],

  'loading.title': ['Загружаем настройки сервера', 'Loading service settings'],
  'loading.description': [
    'Проверяем административную сессию, схему ответа и версию снимка.',
    'Checking your admin session, the format of the reply and the snapshot version.',
  ],
  'error.title': ['Настройки недоступны', 'The settings are not available'],
  'error.forbidden': [
    'У этой роли нет права изменять системные настройки.',
    'This role doesn’t have permission to change system settings.',
  ],
  'error.conflict': [
    'После загрузки снимка настройки изменил другой администратор. Текущие правки не отправлены; загрузите свежий снимок и внесите их повторно.',
    'Another administrator has changed the settings since the snapshot was loaded. Your edits were not sent; load a fresh snapshot and enter them again.',
  ],
  'error.validation': [
    'Сервер отклонил значения. Проверьте допустимые диапазоны и повторите.',
    'The service rejected the values. Check the allowed ranges and try again.',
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
    'The service returned an inconsistent snapshot, so it isn’t shown.',
  ],
  'error.generic': [
    'Настройки не удалось получить. Повторите попытку.',
    'The settings could not be loaded. Try again.',
  ],
  'error.unclear': [
    'Сервер не подтвердил сохранение. Правки остались в форме: перед новой отправкой экран проверит, не применены ли они уже.',
    'The service has not confirmed that the settings were saved. Your edits are still in the form: before they are sent again, this screen will check whether they have already been applied.',
  ],
  'warning.staleTitle': ['Показан последний проверенный снимок', 'Showing the last verified snapshot'],
  'conflict.title': ['Снимок устарел', 'The snapshot is outdated'],
  'conflict.reload': ['Загрузить свежий снимок', 'Load a fresh snapshot'],
  'notice.saved': ['Сохранено полей: {count}', 'Fields saved: {count}'],

  'validation.amountRange': [
    'Проверьте суммы: обе должны быть от 100 до 100 000 ₽, а минимум не больше максимума.',
    'Check the amounts: both must be from 100 to 100,000 ₽, and the minimum can’t be above the maximum.',
  ],
  'validation.problemLabel': [
    'Название каждой категории должно содержать от 2 до 80 символов без пробелов по краям.',
    'Each category name must have 2 to 80 characters, with no spaces at either end.',
  ],
  'validation.problemRequired': [
    'Хотя бы одна категория проблемы должна оставаться включённой.',
    'At least one problem category must stay on.',
  ],
  'validation.limitRange': [
    'Проверьте числовые лимиты и допустимые диапазоны.',
    'Check the limits and their allowed ranges.',
  ],
  'validation.invalid': [
    'Проверьте заполненные значения перед сохранением.',
    'Check the values before you save.',
  ],

  'settlement.title': ['Расчёты и суммы', 'Settlements and amounts'],
  'settlement.description': [
    'Финансовая модель доступна только для чтения; границы суммы заявки можно менять.',
    'The settlement model is read-only; you can change the limits on request amounts.',
  ],
  'settlement.direct': ['Прямой расчёт между пользователями', 'Users settle directly with each other'],
  'settlement.directDescription': [
    'Kivrel не принимает деньги и не удерживает комиссию. Сервис хранит согласованную сумму и подтверждения участников.',
    'Kivrel doesn’t take money or charge commission. The service keeps the agreed amount and both sides’ confirmations.',
  ],
  'settlement.commission': ['Комиссия платформы: {count}%', 'Platform commission: {count}%'],
  'field.minAmount': ['Минимальная сумма заявки (₽)', 'Minimum request amount (₽)'],
  'field.maxAmount': ['Максимальная сумма заявки (₽)', 'Maximum request amount (₽)'],
  'field.amountRange': [
    'От 100 до 100 000 ₽; минимум не может быть больше максимума.',
    'From 100 to 100,000 ₽; the minimum can’t be above the maximum.',
  ],

  'limits.title': ['Лимиты заявок', 'Request limits'],
  'limits.description': [
    'Сервер проверяет целые значения и применяет их к новым операциям.',
    'The service accepts only whole numbers and applies them to new operations.',
  ],
  'field.maxRequestsPerDay': ['Заявок в день на пользователя', 'Requests per user per day'],
  'field.oneActiveRequest': [
    'Одновременно допускается одна незавершённая заявка.',
    'Only one unfinished request is allowed at a time.',
  ],
  'field.autoCancelHours': ['Автоотмена заявки (часы)', 'Auto-cancel a request after (hours)'],
  'field.hoursRange': [
    'От 1 до 24 часов. По истечении срока поиск помощи закрывается автоматически.',
    'From 1 to 24 hours. After that, the search for help closes automatically.',
  ],
  'field.abandonedRequestHours': [
    'Закрытие брошенной принятой заявки (часы)',
    'Close an abandoned request after (hours)',
  ],
  'field.abandonedRequestHint': [
    'От 1 до 168 часов с последней активности помощника и автора.',
    'From 1 to 168 hours after the helper and the requester were last active.',
  ],

  'problemTypes.title': ['Категории проблем', 'Problem categories'],
  'problemTypes.description': [
    'Идентификатор и значок фиксированы контрактом. Название можно изменить, категорию — временно выключить.',
    'IDs and icons are fixed. You can rename a category or switch it off temporarily.',
  ],
  'problemTypes.enabledLabel': ['Категория «{name}» включена', 'Category “{name}” is on'],
  'problemTypes.nameLabel': ['Название категории {name}', 'Name of category {name}'],
  'problemTypes.battery': ['Аккумулятор', 'Battery'],
  'problemTypes.fuel': ['Топливо', 'Fuel'],
  'problemTypes.tire': ['Колесо или шина', 'Wheel or tyre'],
  'problemTypes.towing': ['Буксировка', 'Towing'],
  'problemTypes.sober_driver': ['Трезвый водитель', 'Sober driver'],
  'problemTypes.road_conflict': ['Конфликт на дороге', 'Conflict on the road'],
  'problemTypes.other': ['Другая проблема', 'Something else'],

  'moderation.title': ['Модерация жалоб', 'Complaint moderation'],
  'moderation.description': [
    'Порог создаёт сигнал администратору, но не блокирует пользователя автоматически.',
    'Administrators are alerted when the threshold is reached; nobody is blocked automatically.',
  ],
  'field.reportAlerts': ['Сигнал при достижении порога', 'Alert at the threshold'],
  'field.reportAlertsDescription': [
    'Показывать администраторам накопленные жалобы.',
    'Show administrators when complaints have built up.',
  ],
  'field.reportsToBlock': ['Жалоб до сигнала', 'Complaints before an alert'],
  'field.manualModeration': [
    'Допустимо от 1 до 100; решение о блокировке остаётся ручным.',
    'From 1 to 100; the decision to block somebody is always made by a person.',
  ],

  'operations.title': ['Операционный режим', 'Operating mode'],
  'operations.description': [
    'Эти переключатели влияют на новые заявки и регистрации.',
    'These switches affect new requests and registrations.',
  ],
  'field.maintenanceMode': ['Приостановить новые заявки', 'Pause new requests'],
  'field.maintenanceDescription': [
    'Действующие чаты, уведомления и звонки продолжают работать.',
    'Existing chats, notifications and calls keep working.',
  ],
  'field.registrationOpen': ['Регистрация открыта', 'Registration is open'],
  'field.registrationDescription': [
    'Закрытие не завершает существующие пользовательские сессии.',
    'Closing it doesn’t sign anybody out.',
  ],
  'field.fuelCatalogueRefreshEnabled': ['Обновлять АЗС ежемесячно', 'Update petrol stations monthly'],
  'field.fuelCatalogueRefreshDescription': [
    'Обновление 1-го числа в 04:00 по Москве, с повтором при сбоях. После отключения уже начатый пакет завершится.',
    'Updates run on the 1st at 04:00 Moscow time, and are retried after a failure. A batch that has already started will finish even if you switch this off.',
  ],

  'news.title': ['Новости', 'News'],
  'news.description': [
    'Сбор автоновостей в черновики и дневная автопубликация на сайте, в Telegram и ВКонтакте.',
    'Automatic news collection into drafts, and daytime publishing on the site, in Telegram and on VK.',
  ],
  'news.collector': ['Сбор новостей', 'Collect news'],
  'news.collectorDescription': [
    'В 9, 12, 15 и 18 часов по Москве свежие новости попадают в черновики.',
    'Fresh news is saved as drafts at 09:00, 12:00, 15:00 and 18:00 Moscow time.',
  ],
  'news.autoPublish': ['Автопубликация днём', 'Daytime publishing'],
  'news.autoPublishDescription': [
    'С 8 до 22 часов по Москве каждый сбор публикует одну новость с картинкой. Выключено — публикует человек кнопками бота или в разделе «Статьи».',
    'From 08:00 to 22:00 Moscow time, each collection publishes one news item with a picture. When this is off, news is published manually with the bot’s buttons or under “Articles”.',
  ],
  'news.projectEditorial': ['Из жизни проекта', 'About the project'],
  'news.projectEditorialDescription': [
    'Публиковать только после серверной проверки фактов, доступности функции и медиа. Без подтверждения редактор пропускает слот.',
    'Publish only after the service has checked the facts, the feature’s availability and the media. If anything isn’t confirmed, the editor skips the slot.',
  ],
  'news.maxPublication': ['Публикация в канал MAX', 'Publish to the MAX channel'],
  'news.maxPublicationDescription': [
    'Новости и материалы проекта уходят в {channel} вместе с Telegram и ВК. Выключение останавливает новые отправки, уже отправленное не теряется.',
    'News and posts about the project go to {channel} as well as to Telegram and VK. Switching this off stops new posts; anything already sent stays.',
  ],
  'news.maxDailyLimit': ['Постов в MAX за сутки', 'MAX posts a day'],
  'news.maxDailyLimitDescription': [
    'Сверх лимита пост в MAX ждёт следующего окна, остальные каналы публикуются как обычно.',
    'Once the limit is reached, a MAX post waits for the next slot; the other channels publish as usual.',
  ],
  'news.projectEditorialReady': [
    'Готово к публикации: {ready} из {total}.',
    'Ready to publish: {ready} of {total}.',
  ],
  'news.projectEditorialFactOk': ['факт подтверждён', 'fact confirmed'],
  'news.projectEditorialFactMissing': ['факт не подтверждён', 'fact not confirmed'],
  'news.projectEditorialMediaOk': ['картинка просмотрена', 'picture reviewed'],
  'news.projectEditorialMediaMissing': ['картинки нет', 'no picture'],
  'news.projectEditorialNoChecks': [
    'Проверок ещё не было. Суточная проверка фактов идёт в 08:40 МСК, до слота публикации.',
    'Nothing has been checked yet. Facts are checked every day at 08:40 Moscow time, before the publishing slot.',
  ],

  'assistant.title': ['Серверный контур ассистента', 'Server-side assistant'],
  'assistant.description': [
    'Включение ИИ-помощника и суточные лимиты ответов: для Gold и Diamond — отдельно, бесплатный тариф — не больше 5 ответов в сутки.',
    'Switch the AI assistant on or off and set how many answers a day it gives: Gold and Diamond have separate limits, and the free plan gets up to 5 answers a day.',
  ],
  'assistant.runtime': ['ИИ-помощник включён', 'The AI assistant is on'],
  'assistant.runtimeDescription': [
    'Выключение сразу останавливает новые ответы. Включение работает, только когда на сервере настроен провайдер и пройден его проверочный запуск.',
    'Switching it off stops new answers at once. Switching it on works only if a provider is set up on the server and has passed its test run.',
  ],
  'assistant.supportAutoReply': ['Автоответы ИИ в поддержке', 'AI replies in support'],
  'assistant.supportAutoReplyDescription': [
    'ИИ сам отвечает на обычные вопросы, если ответ есть в справочнике, и присылает вам копию в Telegram. Жалобы, претензии и всё неясное ждут вашей кнопки.',
    'The AI answers ordinary questions automatically if the answer is in the knowledge base, and sends you a copy in Telegram. Complaints, claims and anything unclear wait for you to press the button.',
  ],
  'assistant.dailyLimit': ['Лимит ответов в сутки для Gold', 'Answers a day for Gold'],
  'assistant.dailyLimitHint': [
    'От 1 до 200. Бесплатный тариф получает не больше 5 и не больше этого лимита.',
    'From 1 to 200. The free plan gets up to 5, and never more than this limit.',
  ],
  'assistant.diamondDailyLimit': ['Лимит ответов в сутки для Diamond', 'Answers a day for Diamond'],
  'assistant.diamondDailyLimitHint': [
    'Бриллиантовый статус выдаёт админ. По умолчанию 100; можно указать любое число от 1 до 100 000.',
    'Diamond status is granted by an administrator. The default is 100; you can enter any number from 1 to 100,000.',
  ],
  'assistant.apiVersion': ['Версия API', 'API version'],
  'assistant.readOnly': [
    'Потолок расходов на ИИ задаётся на сервере в профиле провайдера; баланс DeepSeek пополняет владелец.',
    'The AI spending limit is set on the server, in the provider’s profile; the owner tops up the DeepSeek balance.',
  ],

  'footer.unsaved': ['Есть несохранённые правки', 'You have unsaved changes'],
  'footer.unsavedDescription': [
    'Изменённых групп полей: {count}. Перед отправкой будет показано подтверждение.',
    'Field groups changed: {count}. You will be asked to confirm before they are sent.',
  ],
  'footer.saved': ['Снимок не изменён', 'No unsaved changes'],
  'footer.savedDescription': [
    'Локальная форма совпадает с проверенным серверным снимком.',
    'The form matches the verified snapshot from the service.',
  ],

  'dialog.eyebrow': ['Операционное изменение', 'Operational change'],
  'dialog.title': ['Подтвердите настройки', 'Confirm the settings'],
  'dialog.description': [
    'Будут отправлены только изменённые группы полей: {count}.',
    'Only the field groups you have changed will be sent: {count}.',
  ],
  'dialog.confirm': ['Применить изменения', 'Apply changes'],
  'dialog.pending': ['Применяем…', 'Applying…'],
  'dialog.acknowledge': [
    'Я проверил значения и понимаю, что они повлияют на новые операции сервиса.',
    'I have checked the values and understand that they will affect new operations in the service.',
  ],
  'changed.on': ['включено', 'on'],
  'changed.off': ['выключено', 'off'],
  'changed.paused': ['приостановлен', 'paused'],
  'changed.taken': ['открыт', 'accepted'],
  'changed.name': ['«{name}»', '“{name}”'],
  'changed.abandonedRequestHours': ['Срок закрытия брошенной заявки', 'Close an abandoned request after'],
  'changed.assistantDailyTurnLimit': ['Дневной лимит ИИ (Gold)', 'AI answers a day (Gold)'],
  'changed.assistantDiamondDailyTurnLimit': ['Дневной лимит ИИ (Diamond)', 'AI answers a day (Diamond)'],
  'changed.assistantRuntimeEnabled': ['Работа ИИ-помощника', 'AI assistant'],
  'changed.autoCancelHours': ['Срок автоотмены', 'Auto-cancel a request after'],
  'changed.fuelCatalogueRefreshEnabled': ['Ежемесячное обновление АЗС', 'Monthly petrol station update'],
  'changed.maintenanceMode': ['Приём новых заявок', 'New requests'],
  'changed.maxAmount': ['Максимальная сумма заявки', 'Maximum request amount'],
  'changed.maxPublicationDailyLimit': ['Лимит постов в MAX', 'MAX post limit'],
  'changed.maxPublicationEnabled': ['Публикация в MAX', 'Publishing to MAX'],
  'changed.maxRequestsPerDay': ['Дневной лимит заявок', 'Requests per user per day'],
  'changed.minAmount': ['Минимальная сумма заявки', 'Minimum request amount'],
  'changed.newsAutoPublishEnabled': ['Автопубликация новостей', 'Daytime news publishing'],
  'changed.newsCollectorEnabled': ['Сбор новостей', 'News collection'],
  'changed.problemTypes': ['Категории проблем', 'Problem categories'],
  'changed.projectEditorialEnabled': ['Редактор «Из жизни проекта»', '“About the project” editor'],
  'changed.registrationOpen': ['Доступность регистрации', 'Registration'],
  'changed.reportAlerts': ['Сигналы о жалобах', 'Complaint alerts'],
  'changed.reportsToBlock': ['Порог жалоб', 'Complaint threshold'],
  'changed.supportAutoReplyEnabled': ['Автоответы ИИ в поддержке', 'AI replies in support'],
})
