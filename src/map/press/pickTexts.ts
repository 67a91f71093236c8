import { defineTexts } from '@/lib/texts'

export default defineTexts('map.pick', {
  tapMap: ['Нажмите на карту', 'Press on the map'],
  keys: [
    'Стрелки двигают карту, Enter выбирает её середину.',
    'Arrows move the map, Enter picks its middle.',
  ],
})
