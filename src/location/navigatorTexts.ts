import { defineTexts } from '@/lib/texts'

export default defineTexts('navigators', {
  yandex: ['Яндекс', 'Yandex'],
  appleMaps: ['Apple Карты', 'Apple Maps'],
  twoGis: ['2ГИС', '2GIS'],
})
