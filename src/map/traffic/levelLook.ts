import type { Tone } from '@/ui/tone'

const looks = [
  { upTo: 2, state: 'free', tone: 'success' },
  { upTo: 4, state: 'slow', tone: 'success' },
  { upTo: 6, state: 'jammed', tone: 'warning' },
  { upTo: 8, state: 'heavy', tone: 'danger' },
  { upTo: 9, state: 'dense', tone: 'danger' },
  { upTo: 10, state: 'blocked', tone: 'danger' },
] as const satisfies { upTo: number; state: string; tone: Tone }[]

/** What a whole level of traffic from 0 to 10 means. */
export const lookOfLevel = (level: number) => looks.find(({ upTo }) => level <= upTo) ?? looks[5]
