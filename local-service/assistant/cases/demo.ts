/*
 * Fills the state with sample drafts, using the same functions as the routes but with times in the
 * past. The pictures are read once, when the module loads, so a missing file fails the import and
 * not a request.
 */
import { readFileSync } from 'node:fs'
import { ago, days, hours, idOf } from '../../demo'
import type { State } from '../../state'
import { addCase, addPhoto } from './case'

const file = (name: string) => readFileSync(new URL(`files/${name}`, import.meta.url))
/**
 * These pictures don't pass through `reducePhoto`, so their sizes are written by hand and must
 * match the files.
 */
const photos = {
  crossing: { bytes: file('crossing.jpg'), width: 960, height: 720 },
  headlight: { bytes: file('headlight.jpg'), width: 605, height: 648 },
}

/** Anna has noted an accident, with photos, and a breakdown; Igor waits for a tow truck. */
export function plantCases(state: State) {
  const breakdown = {
    kind: 'breakdown',
    description: 'На ходу пропала тяга, загорелся жёлтый «чек». Остановилась на обочине, мотор заглушила.',
    city: null,
    vehicle: 'Hyundai Solaris 2019',
    danger_status: 'unknown',
  } as const
  addCase(state, idOf('anna'), breakdown, ago(3 * days))

  const about = {
    kind: 'accident',
    description: 'На перекрёстке меня ударили в правое крыло. Стоим на аварийке, знак выставлен.',
    city: 'Калининград',
    vehicle: 'Hyundai Solaris 2019',
    danger_status: 'no',
  } as const
  const accident = addCase(state, idOf('anna'), about, ago(5 * hours))
  // Each photo sets the case's `updated_at` to its own time, so they are added oldest first. The
  // case ends at version 3.
  addPhoto(state, accident, photos.crossing, ago(5 * hours - 4))
  addPhoto(state, accident, photos.headlight, ago(5 * hours - 6))

  const tow = {
    kind: 'tow',
    description: 'Съехал в кювет на повороте, сам не выберусь. Колёса целы, машина на ходу.',
    city: 'Калининград',
    vehicle: 'Renault Duster 2020',
    danger_status: 'no',
  } as const
  addCase(state, idOf('igor'), tow, ago(8 * hours))
}
