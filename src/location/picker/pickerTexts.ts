import { defineTexts } from '@/lib/texts'

export default defineTexts('manualLocationPicker', {
  mapLabel: ['Карта для выбора места', 'Map to choose the place on'],
  instruction: ['Нажмите на карту там, где нужна помощь.', 'Tap the map at the place where help is needed.'],
  unavailable: ['Карту не удалось загрузить', 'The map could not be loaded'],
  useAddress: [
    'Найдите место по адресу или попробуйте ещё раз.',
    'Find the place by its address, or try again.',
  ],
})
