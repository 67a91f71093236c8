import { defineTexts } from '@/lib/texts'

export default defineTexts('personMap', {
  action: ['Найти на карте', 'Find on the map'],
  actionFor: ['Найти на карте: {name}', 'Find on the map: {name}'],
})
