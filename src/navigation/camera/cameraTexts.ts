import { defineTexts } from '@/lib/texts'

export default defineTexts('navCamera', {
  label: ['Карта активного маршрута', 'Map of the active route'],
  destination: ['Пункт назначения', 'Destination'],
  starting: ['Включаем плавную карту маршрута…', 'Loading the route map…'],
  position: ['Ваше положение на маршруте', 'Your position on the route'],
  radioHoldAria: [
    'Положение зафиксировано: движение по радиосигналам не подтверждено, зона неопределённости около {radius} м',
    'Position held: radio signals don’t confirm any movement. Accurate to about {radius} m',
  ],
  radioApproximateAria: [
    'Приблизительное локальное положение, погрешность около {radius} м',
    'Approximate local position, accurate to about {radius} m',
  ],
  credits: ['Источники карты', 'Map sources'],
})
