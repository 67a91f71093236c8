import { defineTexts } from '@/lib/texts'

export default defineTexts('cases', {
  'error.input': [
    'Проверьте описание (10–4000 символов), город (2–120) и автомобиль (2–160). Необязательные поля можно оставить пустыми.',
    'Check the description (10–4000 characters), the city (2–120) and the car (2–160). What isn’t required can stay empty.',
  ],
  'error.conflict': [
    'На сервере уже другая версия. Ваш текст сохранён на экране. Скопируйте нужные изменения перед загрузкой свежей версии.',
    'The service already holds another version. Your text is still on this screen. Copy what you need before you load the latest version.',
  ],
  'error.missing': [
    'Черновик не найден или больше недоступен. Вернитесь к списку.',
    'The draft can’t be found or is gone. Go back to the list.',
  ],
  'error.limit': [
    'Достигнут предел — 20 черновиков. Удалите ненужные перед созданием нового.',
    'You have 20 drafts, which is the limit. Delete what you don’t need before you begin another.',
  ],
  'error.session': ['Сессия устарела. Войдите снова.', 'You are no longer signed in. Sign in again.'],
  'error.rate': [
    'Слишком много действий. Подождите немного и повторите.',
    'That was too much at once. Wait a little and try again.',
  ],
  'error.request': [
    'Не удалось выполнить действие. Ваш текст остаётся на этом экране.',
    'That didn’t work. Your text is still on this screen.',
  ],
})
