import { defineTexts } from '@/lib/texts'

export default defineTexts('adminFingerprint', {
  title: ['Карта геопозиции и fingerprint', 'Positions and fingerprints'],
  loading: ['Обновляем карту…', 'Updating the map…'],
  'action.fit': ['Показать всё', 'Show all'],
  'action.retry': ['Повторить', 'Retry'],
  'action.pass': ['Пропустить карту', 'Skip the map'],

  'map.label': ['Карта', 'Map'],
  'map.twoFingers': ['Двигайте карту двумя пальцами', 'Use two fingers to move the map'],
  'cluster.wifi': ['Точки Wi-Fi: {count}', 'Wi-Fi points: {count}'],
  'cluster.cell': ['Сотовые вышки: {count}', 'Cell towers: {count}'],

  'layer.label': ['Что показать на карте', 'What the map shows'],
  'layer.wifi': ['Wi-Fi-сети', 'Wi-Fi networks'],
  'layer.cell': ['Сотовые вышки', 'Cell towers'],
  'layer.users': ['Пользователи', 'Users'],
  'layer.live': ['Доверенные позиции', 'Trusted positions'],

  'legend.title': ['Легенда', 'Legend'],
  'legend.wifi': ['Wi-Fi-отпечаток', 'Wi-Fi fingerprint'],
  'legend.cell': ['Сотовая вышка', 'Cell tower'],
  'legend.user': ['Пользователь', 'User'],
  'legend.helper': ['Активный помощник', 'Active helper'],
  'legend.suspect': ['Подозрение на спуфинг', 'Suspected spoofing'],
  'legend.live': ['Новая доверенная позиция', 'New trusted position'],

  'stats.eyebrow': ['Диагностика в реальном времени', 'Live diagnostics'],
  'stats.title': ['Загружено / всего', 'Loaded / total'],
  'stats.connected': ['Live подключён', 'Live connected'],
  'stats.disconnected': ['Live отключён', 'Live disconnected'],
  'stats.wifi': ['Wi-Fi-точки', 'Wi-Fi points'],
  'stats.cell': ['Сотовые вышки', 'Cell towers'],
  'stats.users': ['Позиции людей', 'Positions of people'],
  'stats.live': ['Live-события', 'Live events'],
  'stats.verification': ['Как подтверждены точки', 'How the points are verified'],
  'stats.breakdown': [
    'Независимые участники: {independent} · Старый метод: {legacy} · Другие методы: {other}',
    'Independent participants: {independent} · Earlier method: {legacy} · Other methods: {other}',
  ],
  'stats.noBreakdown': [
    'Разбивка по методам пока недоступна.',
    'The breakdown by method is not available yet.',
  ],
  'stats.verificationNote': [
    'Независимое подтверждение: минимум 3 участника и наблюдения в разные дни. Старый метод учитывал число наблюдений; его точки имеют меньший вес при определении позиции. Это статистика всей базы, а не только загруженных точек.',
    'Independent verification: at least 3 participants and observations on different days. The earlier method counted observations; its points weigh less when a position is determined. These figures are for the whole database, not only for the points that are loaded.',
  ],
  'stats.truncated': [
    'На карте показаны последние {loaded} из {total} активных позиций. Это лимит одного снимка, а не лимит пользователей сервиса.',
    'The map shows the latest {loaded} of {total} active positions. This is the limit of one snapshot, not of the users of the service.',
  ],
  'stats.quarantineNote': [
    'Live-слой показывает только принятые сервером доверенные позиции. Вклад устройства в fingerprint сначала остаётся в карантине и не считается готовой точкой карты.',
    'The live layer shows only trusted positions that the service has accepted. What a device adds to the fingerprints stays in quarantine at first and is not a point of the map yet.',
  ],

  'feed.title': ['Движение помощников', 'Helpers on the move'],

  'empty.title': ['В текущем снимке нет точек', 'There are no points in this snapshot'],
  'empty.text': [
    'Все источники ответили успешно. Измените масштаб или повторите обновление позже.',
    'All sources have answered. Change the zoom, or update again later.',
  ],

  'error.title': ['Часть данных карты недоступна', 'Some of the map’s data is unavailable'],
  'error.text': [
    'Каждый источник проверяется отдельно. Пустой слой при ошибке не означает, что данных нет.',
    'Each source is checked on its own. An empty layer beside an error doesn’t mean that there is no data.',
  ],
  'resource.wifi': ['Точки Wi-Fi', 'Wi-Fi points'],
  'resource.cell': ['Сотовые вышки', 'Cell towers'],
  'resource.stats': ['Статистика', 'Statistics'],
  'resource.users': ['Позиции пользователей', 'Positions of users'],
  'error.wifi': ['Не удалось загрузить точки Wi-Fi', 'The Wi-Fi points could not be loaded'],
  'error.cell': ['Не удалось загрузить сотовые вышки', 'The cell towers could not be loaded'],
  'error.stats': [
    'Не удалось загрузить статистику fingerprint',
    'The fingerprint statistics could not be loaded',
  ],
  'error.users': [
    'Не удалось загрузить позиции пользователей',
    'The positions of the users could not be loaded',
  ],
})
