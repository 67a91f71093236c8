import { defineTexts } from '@/lib/texts'

export default defineTexts('adminBackup', {
  title: ['Резервные копии', 'Backups'],
  backHome: ['На главную', 'Home page'],
  backDashboard: ['Панель управления', 'Dashboard'],
  refresh: ['Обновить статус', 'Refresh status'],
  refreshing: ['Проверяем…', 'Checking…'],

  'hero.kicker': ['Сохранность данных', 'Keeping data safe'],
  'hero.heading': ['Резервное копирование базы', 'Database backups'],
  'hero.subtitle': [
    'Копию можно создать, скачать и вернуть в работу, если сервер это разрешает.',
    'You can make, download and restore backups if the server allows it.',
  ],
  'hero.policy': ['Режим задаёт сервер', 'The server sets the mode'],
  'hero.capability': ['Доступно только разрешённое им', 'Only what it allows is available'],

  'cloud.title': ['Копия вне сервера (Яндекс Диск)', 'Off-site copy (Yandex Disk)'],
  'cloud.unavailable': [
    'Состояние копии на Яндекс Диске сейчас не получить. Проверьте позже или посмотрите вечернюю сводку.',
    'The status of the copy on Yandex Disk isn’t available right now. Check again later, or look at the evening summary.',
  ],

  'states.errorTitle': ['Статус резервных копий не обновлён', 'The backup status could not be refreshed'],
  'states.cached': [
    'На экране оставлен последний подтверждённый снимок этой админ-сессии.',
    'You are still seeing the last state confirmed in this session.',
  ],
  'states.loading': ['Проверяем режим резервного копирования…', 'Checking how backups are managed…'],
  'states.loadingHint': [
    'Действия появятся только после точного подтверждения сервера.',
    'Actions will appear once the server has confirmed them.',
  ],
  'states.invalidResponse': [
    'Сервер не подтвердил безопасный контракт резервного копирования. Данные не были заменены.',
    'The server’s reply about backups could not be verified. The data shown has not been replaced.',
  ],
  'states.loadFailed': [
    'Не удалось загрузить статус резервных копий. Проверьте соединение и повторите попытку.',
    'The backup status could not be loaded. Check the connection and try again.',
  ],

  'mode.application.eyebrow': ['Прикладной режим', 'Application mode'],
  'mode.application.title': [
    'Доступны только подтверждённые сервером действия',
    'Only actions confirmed by the server are available',
  ],
  'mode.application.body': [
    'Каждая операция повторно проверяет сессию, версию снимка и точное имя файла перед запросом.',
    'Before each operation, the session, the state shown and the exact file name are checked again.',
  ],
  'mode.operator.eyebrow': ['Операторский режим', 'Operator mode'],
  'mode.operator.title': [
    'Веб-операции отключены сервером',
    'The server has turned off backup operations here',
  ],
  'mode.operator.body': [
    'Создание, список, скачивание, очистка и восстановление выполняются только внешним операторским процессом по регламенту обслуживания.',
    'Backups are made, listed, downloaded, cleaned up and restored only by an external operator process, following the maintenance rules.',
  ],
  'mode.operator.boundary': [
    'Этот экран подтверждает лишь запрет веб-операций. Он не доказывает наличие внешней копии, её выноса с сервера или успешного тестового восстановления.',
    'This screen only confirms that nothing can be done from here. It doesn’t prove that an external copy exists, that it is kept off the server, or that restoring it has been tested.',
  ],

  'summary.title': ['Сводка резервного копирования', 'Backup summary'],
  'summary.mode.title': ['Режим управления', 'Managed by'],
  'summary.mode.application': ['Приложение', 'Application'],
  'summary.mode.operator': ['Оператор', 'Operator'],
  'summary.count': ['Подтверждённых файлов в снимке', 'Confirmed files'],
  'summary.latest': ['Последняя подтверждённая копия', 'Latest confirmed backup'],
  'summary.none': ['Нет файлов', 'No files'],

  'list.eyebrow': ['Подтверждённый серверный список', 'Confirmed by the server'],
  'list.title': ['Копии базы данных', 'Database copies'],
  'list.subtitle': [
    'В копии всё, что знает сервис. Храните скачанные файлы там, где их не прочтут посторонние.',
    'A backup holds everything the service knows. Keep downloaded files where no one else can read them.',
  ],
  'list.create': ['Создать копию', 'Make a backup'],
  'list.creating': ['Создаём…', 'Creating…'],
  'list.table.file': ['Имя файла', 'File name'],
  'list.table.size': ['Размер', 'Size'],
  'list.table.created': ['Создан', 'Date'],
  'list.restore': ['Восстановить', 'Restore'],
  'list.download': ['Скачать', 'Download'],
  'list.downloading': ['Скачиваем…', 'Downloading…'],
  'list.downloaded': ['Скачиваем… {percent} %', 'Downloading… {percent}%'],
  'list.emptyTitle': ['Подтверждённых копий пока нет', 'No confirmed backups yet'],
  'list.emptyHint': [
    'Создайте первую копию, если сервер разрешил эту операцию, или обновите статус.',
    'Make the first one if the server allows it, or refresh the status.',
  ],

  'unit.bytes': ['{value} Б', '{value} B'],
  'unit.kb': ['{value} КБ', '{value} KB'],
  'unit.mb': ['{value} МБ', '{value} MB'],
  'unit.gb': ['{value} ГБ', '{value} GB'],

  'operation.createSuccess': [
    'Резервная копия создана и подтверждена сервером.',
    'The backup has been made, and the server has confirmed it.',
  ],
  'operation.createFailed': [
    'Сервер не подтвердил создание резервной копии.',
    'The server has not confirmed that the backup was made.',
  ],
  'operation.createUnclear': [
    'Сервер не подтвердил создание резервной копии. Она могла появиться или ещё создаваться: посмотрите список, прежде чем повторять.',
    'The server has not confirmed that the backup was made. It may already exist or still be in progress: check the list before you try again.',
  ],
  'operation.downloadSuccess': ['Резервная копия скачана.', 'The backup has been downloaded.'],
  'operation.downloadEmpty': [
    'Сервер вернул пустой файл. Скачивание отменено.',
    'The server sent an empty file. Nothing was saved.',
  ],
  'operation.downloadFailed': [
    'Не удалось безопасно скачать резервную копию.',
    'The backup could not be downloaded safely.',
  ],

  'dialog.eyebrow': ['Разрушительная операция', 'Replaces everything'],
  'dialog.title': ['Восстановить эту резервную копию?', 'Restore this backup?'],
  'dialog.description': [
    'Текущая база будет заменена содержимым файла {fileName}. Выполняйте действие только в согласованное окно обслуживания.',
    'The current database will be replaced with the contents of {fileName}. Do this only during an agreed maintenance window.',
  ],
  'dialog.typePrompt': [
    'Для подтверждения введите точное имя файла:',
    'To confirm, enter the exact file name:',
  ],
  'dialog.typeHint': ['Точное имя резервной копии', 'Exact backup name'],
  'dialog.confirm': ['Подтвердить восстановление', 'Restore it'],
  'dialog.pending': ['Восстанавливаем…', 'Restoring…'],
  'dialog.success': ['Восстановление подтверждено сервером.', 'The server has confirmed the restore.'],
  'dialog.successBefore': [
    'Восстановление подтверждено сервером. Если оно прошло ещё при попытке {time}, база не заменялась второй раз.',
    'The server has confirmed the restore. If the earlier attempt ({time}) had already gone through, the database was not replaced a second time.',
  ],
  'dialog.failed': [
    'Сервер не подтвердил восстановление резервной копии.',
    'The server has not confirmed the restore.',
  ],
  'dialog.unclear': [
    'Сервер не подтвердил восстановление: оно могло уже пройти или ещё идти. Сначала посмотрите последние заявки. Если между созданием копии и этой попыткой нет ни одной, база уже восстановлена.',
    'The server has not confirmed the restore: it may have finished or still be in progress. Check the latest requests first. If there are none between the time of the backup and this attempt, the database has already been restored.',
  ],
  'dialog.before': [
    'Восстановление из {fileName} ({time}) сервер не подтвердил: оно могло уже пройти или ещё идти. Сначала посмотрите последние заявки. Если между созданием той копии и той попыткой нет ни одной, база уже восстановлена.',
    'The server has not confirmed the restore of {fileName} ({time}): it may have finished or still be in progress. Check the latest requests first. If there are none between the time of that backup and that attempt, the database has already been restored.',
  ],
})
