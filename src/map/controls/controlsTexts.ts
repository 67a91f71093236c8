import { defineTexts } from '@/lib/texts'

export default defineTexts('map.controls', {
  locateMe: ['Определить моё местоположение', 'Find my location'],
  zoomIn: ['Приблизить', 'Zoom in'],
  zoomOut: ['Отдалить', 'Zoom out'],
  speed: ['Текущая скорость {speed} км/ч', 'Current speed {speed} km/h'],
  map: [
    'Карта. Стрелки двигают её, Enter показывает, что можно сделать в её середине.',
    'Map. Use the arrow keys to move it, and Enter to see what you can do at its centre.',
  ],
})
