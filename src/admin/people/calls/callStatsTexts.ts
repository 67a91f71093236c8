import { defineTexts } from '@/lib/texts'

export default defineTexts('adminCallStats', {
  title: ['Статистика звонков', 'Call statistics'],
  eyebrow: ['Качество связи', 'Connection quality'],
  subtitle: [
    'История загружается постранично. Сводка качества и исходов относится только к видимому снимку страницы.',
    'The history is loaded page by page. The summary of quality and outcomes covers only the page shown.',
  ],

  'summary.total': ['Всего в истории', 'Total in history'],
  'summary.loaded': ['На этой странице', 'On this page'],
  'summary.connected': ['С подтверждённым медиа', 'With confirmed media'],
  'summary.silent': ['Принят без медиа', 'Answered without media'],
  'summary.notConnected': ['Не состоялся', 'Not connected'],
  'summary.average': ['Средний разговор на странице', 'Average call on this page'],
  'summary.scope': [
    'Общее количество берётся с сервера. Исходы, длительность и качество рассчитаны только для записей на открытой странице.',
    'The total comes from the service. Outcomes, call lengths and quality are calculated only for the records on this page.',
  ],

  'table.title': ['История звонков', 'Call history'],
  'table.loaded': ['Загружено: {count}', 'Loaded: {count}'],
  'column.type': ['Тип', 'Type'],
  'column.caller': ['Инициатор', 'Caller'],
  'column.callee': ['Получатель', 'Callee'],
  'column.status': ['Исход', 'Outcome'],
  'column.duration': ['Разговор', 'Length'],
  'column.quality': ['Качество', 'Quality'],
  'column.date': ['Начало', 'Start'],

  'type.audio': ['Аудиозвонок', 'Audio call'],
  'type.video': ['Видеозвонок', 'Video call'],
  'type.unknown': ['Тип не определён', 'Unknown type'],
  'participant.deleted': ['Удалённый пользователь', 'Deleted user'],
  'status.connected': ['Медиа подтверждено', 'Media confirmed'],
  'status.silent': ['Принят без медиа', 'Answered without media'],
  'status.notConnected': ['Не состоялся', 'Not connected'],
  'status.inProgress': ['Идёт сейчас', 'In progress'],
  'quality.unavailable': ['Нет измерений', 'No measurements'],
  'quality.rtt': ['RTT: {value} мс', 'RTT: {value} ms'],
  'quality.loss': ['Потери: {value}%', 'Loss: {value}%'],
  'quality.confirmed': [
    'Медиа подтвердили: {confirmed} из {total} сторон',
    'Media confirmed: {confirmed} of {total}',
  ],

  'error.title': ['История звонков недоступна', 'The call history is unavailable'],
  'error.fallback': ['Не удалось загрузить историю звонков', 'The call history could not be loaded'],
  'error.stale': [
    'Ниже сохранён последний успешно загруженный снимок страницы.',
    'The page as last loaded is shown below.',
  ],
  'empty.title': ['Звонков пока нет', 'No calls yet'],
  'empty.body': [
    'Сервер успешно ответил, но в истории ещё нет записей.',
    'The service responded, but there are no records in the history yet.',
  ],
})
