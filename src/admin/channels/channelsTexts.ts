import { defineTexts } from '@/lib/texts'

export default defineTexts('adminChannels', {
  title: ['Каналы публикации', 'Publishing channels'],
})
