import { defineTexts } from '@/lib/texts'

export default defineTexts('map.controls', {
  locateMe: ['Определить моё местоположение', 'Find my location'],
  zoomIn: ['Приблизить', 'Zoom in'],
  zoomOut: ['Отдалить', 'Zoom out'],
  speed: ['Текущая скорость {speed} км/ч', 'Current speed {speed} km/h'],
  map: [
    'Карта. Стрелки двигают её, Enter показывает, что можно сделать в её середине.',
    'Map. Arrows move it, Enter shows what can be done at its middle.',
  ],
})
