import { defineTexts } from '@/lib/texts'

/* The details of a point, and what can be done about wrong anchors. */
export default defineTexts('adminFingerprint', {
  'detail.close': ['Закрыть сведения', 'Close details'],
  'detail.wifi': ['Точка Wi-Fi', 'Wi-Fi point'],
  'detail.cell': ['Сотовая вышка', 'Cell tower'],

  'follow.start': ['Следить за перемещением', 'Follow movement'],
  'follow.stop': ['Остановить слежение', 'Stop following'],

  'rollback.hint': [
    'Откат удалит эту опору вместе со всеми голосами участников. Ещё не перенесённые наблюдения по ней в базу не попадут.',
    'A rollback deletes this anchor along with everyone’s votes for it. Observations of it that haven’t been transferred yet won’t be added to the database.',
  ],
  'rollback.noKey': [
    'Сервер не передал ключ этой вышки, поэтому откатить её нельзя.',
    'The service didn’t send a key for this tower, so it can’t be rolled back.',
  ],
  'rollback.start': ['Откатить опору', 'Roll back anchor'],
  'rollback.confirm': ['Нажмите ещё раз для подтверждения', 'Press again to confirm'],
  'rollback.pending': ['Откатываем…', 'Rolling back…'],
  'rollback.done': ['Опора откатана', 'The anchor has been rolled back'],
  'rollback.gone': [
    'Этой опоры уже нет: её откатили раньше',
    'This anchor no longer exists: it has already been rolled back',
  ],
  'rollback.failed': ['Не удалось откатить опору', 'The anchor could not be rolled back'],
  'rollback.unclear': [
    'Сервер не подтвердил откат: опоры может уже не быть. Обновите карту: если точка на ней осталась, откатите её ещё раз.',
    'The service has not confirmed the rollback: the anchor may already be gone. Refresh the map: if the point is still there, roll it back again.',
  ],

  'outliers.title': ['Точки вне России', 'Points outside Russia'],
  'outliers.hint': [
    'Wi-Fi и вышки за пределами России или с иностранным кодом страны: эмуляторы, тестовые устройства, ошибки. Нажмите на точку и откатите её в карточке.',
    'Wi-Fi networks and towers outside Russia or with a foreign country code: emulators, test devices, mistakes. Press a point and roll it back in its details.',
  ],
  'outliers.loading': ['Ищем точки…', 'Looking for points…'],
  'outliers.empty': ['Точек вне России нет.', 'There are no points outside Russia.'],
  'outliers.failed': [
    'Не удалось загрузить точки вне России.',
    'The points outside Russia could not be loaded.',
  ],
  'outliers.observations': ['наблюдений: {count}', 'observations: {count}'],
  'outliers.rollbackAll': ['Откатить все ({count})', 'Roll back all ({count})'],
  'outliers.rollbackAllConfirm': ['Точно откатить все ({count})?', 'Really roll back all ({count})?'],
  'outliers.rollbackAllPending': ['Откатываем…', 'Rolling back…'],
  'outliers.rollbackAllDone': ['Откатано записей: {done}.', 'Rolled back: {done}.'],
  'outliers.rollbackAllStopped': [
    'Остановлено. Откатано записей: {done}. Обновите список и повторите.',
    'Stopped. Rolled back: {done}. Refresh the list and try again.',
  ],
  'outliers.rollbackAllUnclear': [
    'Остановлено. Откатано записей: {done}, но об одной сервер не ответил: {name}. Обновите список: если она в нём осталась, она не откатана.',
    'Stopped. Rolled back: {done}, but the service didn’t reply about one: {name}. Refresh the list: if it is still there, it has not been rolled back.',
  ],
})
