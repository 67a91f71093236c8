import { defineTexts } from '@/lib/texts'

export default defineTexts('map.navigator', {
  startQuestion: ['Запустить навигатор?', 'Start navigation?'],
  destination: ['Пункт назначения: {name}', 'Destination: {name}'],
  selectedPoint: ['Выбранная точка', 'Chosen place'],
  go: ['Поехали!', 'Let’s go!'],

  finishQuestion: ['Завершить навигацию?', 'End navigation?'],
  finishHint: ['Маршрут будет удалён с карты', 'The route will be removed from the map'],
  continue: ['Продолжить', 'Not yet'],
  finish: ['Завершить', 'End'],

  arrived: ['Вы на месте!', 'You’ve arrived!'],
  arrivedText: ['Навигация завершена.', 'Navigation has ended.'],
  arrivedUntold: ['Скажите об этом водителю, который вас ждёт.', 'Let the waiting driver know.'],
  tellArrival: ['Я на месте', 'I’ve arrived'],
  arrivedOk: ['Отлично!', 'Great!'],
  autoClose: ['Закроется автоматически через 5 секунд', 'Closes automatically in 5 seconds'],

  finishFlag: ['Финиш: {name}', 'Destination: {name}'],

  courseUp: [
    'Ориентация по ходу движения. Нажмите, чтобы вернуть север сверху',
    'Direction of travel at the top. Press to put north at the top',
  ],
  northUp: [
    'Север сверху. Нажмите, чтобы ориентировать карту по ходу движения',
    'North at the top. Press to put your direction of travel at the top',
  ],
  orientationFallback: [
    'Север сверху. Ориентация по ходу движения недоступна, пока используется резервная карта',
    'North at the top. Direction of travel isn’t available while the backup map is in use',
  ],
  course: ['КУРС', 'ROAD'],
  north: ['С', 'N'],
})
