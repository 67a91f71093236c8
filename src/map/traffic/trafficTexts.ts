import { defineTexts } from '@/lib/texts'

export default defineTexts('map.traffic', {
  show: ['Показать пробки', 'Show traffic'],
  showLevel: ['Показать пробки: {level} из 10, {state}', 'Show traffic: {level} of 10, {state}'],
  toggle: ['Показать/скрыть пробки', 'Show or hide traffic'],
  unknownHere: ['О пробках здесь ничего не известно.', 'Nothing is known of the traffic here.'],
  free: ['Свободно', 'Free'],
  slow: ['Небольшие затруднения', 'Slightly slow'],
  jammed: ['Умеренные пробки', 'Moderate jams'],
  heavy: ['Серьёзные пробки', 'Heavy jams'],
  dense: ['Очень плотное движение', 'Very dense traffic'],
  blocked: ['Дорога заблокирована', 'Road blocked'],
})
