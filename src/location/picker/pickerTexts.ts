import { defineTexts } from '@/lib/texts'

export default defineTexts('manualLocationPicker', {
  mapLabel: ['Карта для выбора места', 'Map to choose the place on'],
  instruction: ['Нажмите на карту там, где нужна помощь.', 'Tap the map at the place where help is needed.'],
  zoomIn: ['Приблизить', 'Zoom in'],
  zoomOut: ['Отдалить', 'Zoom out'],
})
