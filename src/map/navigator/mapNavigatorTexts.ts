import { defineTexts } from '@/lib/texts'

export default defineTexts('map.navigator', {
  startQuestion: ['Запустить навигатор?', 'Start the navigator?'],
  destination: ['Пункт назначения: {name}', 'Destination: {name}'],
  selectedPoint: ['Выбранная точка', 'Chosen place'],
  go: ['Поехали!', 'Let’s go!'],

  finishQuestion: ['Завершить навигацию?', 'End the navigation?'],
  finishHint: ['Маршрут будет удалён с карты', 'The route will leave the map'],
  continue: ['Продолжить', 'Go on'],
  finish: ['Завершить', 'End'],

  arrived: ['Вы на месте!', 'You are there!'],
  arrivedText: ['Навигация завершена.', 'The navigation has ended.'],
  arrivedUntold: ['Скажите об этом водителю, который вас ждёт.', 'Tell the driver who is waiting for you.'],
  tellArrival: ['Я на месте', 'I am there'],
  arrivedOk: ['Отлично!', 'Great!'],
  autoClose: ['Закроется автоматически через 5 секунд', 'Closes by itself in 5 seconds'],

  finishFlag: ['Финиш: {name}', 'Finish: {name}'],

  courseUp: [
    'Ориентация по ходу движения. Нажмите, чтобы вернуть север сверху',
    'The way ahead is up. Press for north up',
  ],
  northUp: [
    'Север сверху. Нажмите, чтобы ориентировать карту по ходу движения',
    'North is up. Press for the way ahead up',
  ],
  orientationFallback: [
    'Север сверху. Ориентация по ходу движения недоступна, пока используется резервная карта',
    'North is up. The way ahead can’t be while the spare map is in use',
  ],
  course: ['КУРС', 'ROAD'],
  north: ['С', 'N'],
})
