import { defineTexts } from '@/lib/texts'

export default defineTexts('adminEditorialCadence', {
  title: ['Частота материалов о проекте', 'Frequency of articles about the project'],
  description: [
    'Сохраняется отдельно. Редактор выбирает свежую проверенную тему в дневное время по Москве. Лимиты каналов действуют дополнительно.',
    'Saved on its own. The editor picks a fresh checked topic in the daytime, Moscow time. The limits of the channels apply as well.',
  ],
  conservative: ['Умеренно', 'Moderate'],
  conservativeHint: [
    'До 3 материалов за 7 дней, из них до 2 о возможностях приложения. Пауза не менее 24 часов; ручные Stories учитываются.',
    'Up to 3 articles in 7 days, 2 of them about what the app can do. At least 24 hours apart; Stories posted by hand count.',
  ],
  regular: ['Регулярно', 'Regular'],
  regularHint: [
    'Не более 1 материала в день, до 7 за 7 дней, из них до 5 о возможностях приложения. Ручные Stories не занимают лимит ленты. История и защита от повторов сохраняются.',
    'At most 1 article a day and 7 in 7 days, 5 of them about what the app can do. Stories posted by hand don’t count. The history and the protection from repeats stay.',
  ],
  save: ['Сохранить частоту', 'Save frequency'],
  cancel: ['Отменить изменения', 'Undo the change'],
  refresh: ['Обновить состояние', 'Refresh'],
  loading: ['Проверяем настройки частоты…', 'Checking the frequency…'],
  saved: ['Частота сохранена.', 'The frequency is saved.'],
  conflict: [
    'Частота уже изменена в другой сессии. Отмените правку и обновите состояние.',
    'The frequency has been changed in another session. Undo your change and refresh.',
  ],
  failed: [
    'Не удалось подтвердить настройки частоты. Обновите состояние перед повторным сохранением.',
    'The frequency could not be confirmed. Refresh before you save it again.',
  ],
})
