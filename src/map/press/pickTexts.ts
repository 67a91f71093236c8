import { defineTexts } from '@/lib/texts'

export default defineTexts('map.pick', {
  tapMap: ['Нажмите на карту', 'Press on the map'],
  keys: ['Или стрелками, затем Enter.', 'Or with the arrows, then Enter.'],
})
