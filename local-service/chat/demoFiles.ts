import { readFileSync } from 'node:fs'

const file = (name: string) => readFileSync(new URL(`files/${name}`, import.meta.url))

/** What people have sent each other in the demo data. */
export const files = {
  photo: { type: 'image/jpeg', bytes: file('wheel.jpg') },
  film: { type: 'video/webm', bytes: file('film.webm') },
  filmPoster: { type: 'image/jpeg', bytes: file('film.jpg') },
  voice: {
    type: 'audio/webm',
    bytes: file('voice.webm'),
    spoken: 'Я уже за мостом, ищите серый Дастер.',
  },
  document: { type: 'application/pdf', bytes: file('memo.pdf'), name: 'Памятка водителю.pdf' },
}
