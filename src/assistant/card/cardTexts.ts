import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.assistant', {
  title: ['Kivrel AI — помощник в дороге', 'Kivrel AI — help on the road'],
  dialogStart: ['Спросить AI-помощника', 'Ask the AI assistant'],
  dialogUnavailable: ['Диалог пока недоступен', 'Not available yet'],
})
