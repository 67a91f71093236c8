import { defineTexts } from '@/lib/texts'

export const commonTexts = defineTexts('common', { avatarOf: ['Аватар: {name}', 'Avatar: {name}'] })

/** For a participant whose name isn't known. */
export const mediaCoverTexts = defineTexts('mediaCover', {
  participantAvatar: ['Аватар участника', 'Participant’s avatar'],
})
