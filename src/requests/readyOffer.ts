import { defineTexts } from '@/lib/texts'

/** What is sent for whoever offers help with one press, in whatever language they read. */
export const READY_OFFER = 'Я рядом, могу помочь!'
const t = defineTexts('readyOffer', { words: [READY_OFFER, 'I’m nearby and can help!'] })

/** The words of an offer: those that nobody has written stand there in the reader's language. */
export const offerWords = (message: string) => (message === READY_OFFER ? t('words') : message)
