import { defineTexts } from '@/lib/texts'

/** People, also those whose name isn't known, and their pictures. */
export default defineTexts('people', {
  helper: ['Помощник', 'Helper'],
  ready: ['Готов помогать', 'Ready to help'],
  avatarOf: ['Аватар: {name}', 'Avatar: {name}'],
  participantAvatar: ['Аватар участника', 'Participant’s avatar'],
})
