import { listen } from '@/lib/listen'
import { CRITICAL_SESSION_EVENT, isCriticalAudioSessionActive } from '@/server/sounds/criticalAudioSession'

let sounding: HTMLMediaElement | null = null

/** One medium of the chats and the news is heard at a time, and none during a call or a talk with the assistant. */
export function takeSound(medium: HTMLMediaElement) {
  if (isCriticalAudioSessionActive()) return medium.pause()
  if (sounding !== medium) sounding?.pause()
  sounding = medium
}

/** For whoever needs silence, such as a microphone that listens. */
export const pausePlayingMedia = () => sounding?.pause()

listen(window, CRITICAL_SESSION_EVENT, ({ detail }) => detail.active && pausePlayingMedia())
