import { codedError } from '@/lib/codedError'

/** Why a talk aloud has ended, where nobody wanted that. */
export const createVoiceSessionError = (cause: string) => codedError(`ASSISTANT_VOICE_SESSION_${cause}`)
