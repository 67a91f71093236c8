import { defineTexts } from '@/lib/texts'

export default defineTexts('adminEditorialCadence', {
  title: ['Частота материалов о проекте', 'How often to post about the project'],
  description: [
    'Сохраняется отдельно. Редактор выбирает свежую проверенную тему в дневное время по Москве. Лимиты каналов действуют дополнительно.',
    'Saved separately. The editor picks a new checked topic during the day, Moscow time. Channel limits also apply.',
  ],
  conservative: ['Умеренно', 'Moderate'],
  conservativeHint: [
    'До 3 материалов за 7 дней, из них до 2 о возможностях приложения. Пауза не менее 24 часов; ручные Stories учитываются.',
    'Up to 3 articles in 7 days, including up to 2 about what the app can do. At least 24 hours apart; Stories posted manually count.',
  ],
  regular: ['Регулярно', 'Regular'],
  regularHint: [
    'Не более 1 материала в день, до 7 за 7 дней, из них до 5 о возможностях приложения. Ручные Stories не занимают лимит ленты. История и защита от повторов сохраняются.',
    'Up to 1 article a day and 7 in 7 days, including up to 5 about what the app can do. Stories posted manually don’t count towards the feed limit. The history and the protection against repeats stay in place.',
  ],
  save: ['Сохранить частоту', 'Save frequency'],
  cancel: ['Отменить изменения', 'Discard changes'],
  refresh: ['Обновить состояние', 'Refresh'],
  loading: ['Проверяем настройки частоты…', 'Checking the frequency…'],
  saved: ['Частота сохранена.', 'Frequency saved.'],
  conflict: [
    'Частота уже изменена в другой сессии. Отмените правку и обновите состояние.',
    'The frequency has already been changed in another session. Discard your changes and refresh.',
  ],
  failed: [
    'Не удалось подтвердить настройки частоты. Обновите состояние перед повторным сохранением.',
    'The frequency could not be confirmed. Refresh before you save it again.',
  ],
})
