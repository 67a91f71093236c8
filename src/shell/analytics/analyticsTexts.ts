import { defineTexts } from '@/lib/texts'

export default defineTexts('analytics', {
  title: ['Необязательная аналитика сайта', 'Optional website analytics'],
  description: [
    'Разрешить Яндекс Метрике учитывать посещения и выполненные действия? Она использует cookies и технические ' +
      'данные устройства. Мы не включаем запись сессий и не передаём переписку, текст заявок или точное ' +
      'местоположение. Выбор можно изменить здесь. Сервис работает и без аналитики.',
    'May we use Yandex Metrica to measure visits and completed actions? It uses cookies and technical device data. ' +
      'We do not enable session recording or send messages, request text or exact locations. ' +
      'You can change your choice here. The service works without analytics.',
  ],
  privacy: ['Информация о приватности', 'Privacy information'],
  refuse: ['Без аналитики', 'Without analytics'],
  allow: ['Разрешить аналитику', 'Allow analytics'],
  saving: ['Сохраняем выбор…', 'Saving your choice…'],
  error: [
    'Не удалось сохранить выбор. Аналитика остановлена в этой вкладке. Попробуйте ещё раз: после перезагрузки может ' +
      'восстановиться прежний сохранённый выбор.',
    'The choice could not be saved. Analytics is stopped in this tab. Please try again; your previous saved choice ' +
      'may return after reloading.',
  ],
})
