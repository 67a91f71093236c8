import { defineTexts } from '@/lib/texts'

export default defineTexts('adminFingerprint', {
  title: ['Карта геопозиции и fingerprint', 'Locations and fingerprints'],
  loading: ['Обновляем карту…', 'Updating the map…'],
  'action.fit': ['Показать всё', 'Show all'],
  'action.retry': ['Повторить', 'Try again'],
  'action.pass': ['Пропустить карту', 'Skip the map'],

  'map.label': ['Карта', 'Map'],
  'map.twoFingers': ['Двигайте карту двумя пальцами', 'Use two fingers to move the map'],
  'cluster.wifi': ['Точки Wi-Fi: {count}', 'Wi-Fi points: {count}'],
  'cluster.cell': ['Сотовые вышки: {count}', 'Cell towers: {count}'],

  'layer.label': ['Что показать на карте', 'What the map shows'],
  'layer.wifi': ['Wi-Fi-сети', 'Wi-Fi networks'],
  'layer.cell': ['Сотовые вышки', 'Cell towers'],
  'layer.users': ['Пользователи', 'Users'],
  'layer.live': ['Доверенные позиции', 'Trusted locations'],

  'legend.title': ['Легенда', 'Legend'],
  'legend.wifi': ['Wi-Fi-отпечаток', 'Wi-Fi fingerprint'],
  'legend.cell': ['Сотовая вышка', 'Cell tower'],
  'legend.user': ['Пользователь', 'User'],
  'legend.helper': ['Активный помощник', 'Active helper'],
  'legend.suspect': ['Подозрение на спуфинг', 'Suspected spoofing'],
  'legend.live': ['Новая доверенная позиция', 'New trusted location'],

  'stats.eyebrow': ['Диагностика в реальном времени', 'Live diagnostics'],
  'stats.title': ['Загружено / всего', 'Loaded / total'],
  'stats.connected': ['Live подключён', 'Live connected'],
  'stats.disconnected': ['Live отключён', 'Live disconnected'],
  'stats.wifi': ['Wi-Fi-точки', 'Wi-Fi points'],
  'stats.cell': ['Сотовые вышки', 'Cell towers'],
  'stats.users': ['Позиции людей', 'People’s locations'],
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
    'Independent verification: at least 3 participants and observations on different days. The earlier method counted observations; its points carry less weight when a location is worked out. These figures are for the whole database, not only for the points that are loaded.',
  ],
  'stats.truncated': [
    'На карте показаны последние {loaded} из {total} активных позиций. Это лимит одного снимка, а не лимит пользователей сервиса.',
    'The map shows the latest {loaded} of {total} active locations. This is the limit for one snapshot, not for the number of users.',
  ],
  'stats.quarantineNote': [
    'Live-слой показывает только принятые сервером доверенные позиции. Вклад устройства в fingerprint сначала остаётся в карантине и не считается готовой точкой карты.',
    'The live layer shows only trusted locations accepted by the service. What a device adds to the fingerprints is quarantined at first and doesn’t count as a map point yet.',
  ],

  'feed.title': ['Движение помощников', 'Helpers on the move'],

  'empty.title': ['В текущем снимке нет точек', 'There are no points in this snapshot'],
  'empty.text': [
    'Все источники ответили успешно. Измените масштаб или повторите обновление позже.',
    'All sources responded. Change the zoom, or refresh again later.',
  ],

  'error.title': ['Часть данных карты недоступна', 'Some of the map’s data is unavailable'],
  'error.text': [
    'Каждый источник проверяется отдельно. Пустой слой при ошибке не означает, что данных нет.',
    'Each source is checked separately. If a layer is empty because of an error, that doesn’t mean there is no data.',
  ],
  'resource.wifi': ['Точки Wi-Fi', 'Wi-Fi points'],
  'resource.cell': ['Сотовые вышки', 'Cell towers'],
  'resource.stats': ['Статистика', 'Statistics'],
  'resource.users': ['Позиции пользователей', 'User locations'],
  'error.wifi': ['Не удалось загрузить точки Wi-Fi', 'The Wi-Fi points could not be loaded'],
  'error.cell': ['Не удалось загрузить сотовые вышки', 'The cell towers could not be loaded'],
  'error.stats': [
    'Не удалось загрузить статистику fingerprint',
    'The fingerprint statistics could not be loaded',
  ],
  'error.users': ['Не удалось загрузить позиции пользователей', 'The user locations could not be loaded'],
})
