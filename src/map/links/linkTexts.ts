import { defineTexts } from '@/lib/texts'

export default defineTexts('map.links', {
  place: ['Точка на карте', 'Place on the map'],
})
