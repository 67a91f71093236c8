import { defineTexts } from '@/lib/texts'

export default defineTexts('map.traffic', {
  show: ['Показать пробки', 'Show traffic'],
  showLevel: ['Показать пробки: {level} из 10, {state}', 'Show traffic: {level} out of 10, {state}'],
  toggle: ['Показать/скрыть пробки', 'Show or hide traffic'],
  unknownHere: ['О пробках здесь ничего не известно.', 'No traffic information for this area.'],
  free: ['Свободно', 'Clear'],
  slow: ['Небольшие затруднения', 'Minor delays'],
  jammed: ['Умеренные пробки', 'Moderate delays'],
  heavy: ['Серьёзные пробки', 'Heavy delays'],
  dense: ['Очень плотное движение', 'Very heavy traffic'],
  blocked: ['Дорога заблокирована', 'Road blocked'],
})
