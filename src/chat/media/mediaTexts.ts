import { defineTexts } from '@/lib/texts'

export default defineTexts('media', {
  timeOf: ['{time} из {duration}', '{time} of {duration}'],
})
