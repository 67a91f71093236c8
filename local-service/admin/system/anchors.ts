import { idOf, keys } from '../../demo'
import { notFound } from '../../refusal'
import type { State } from '../../state'
import { places } from '../../town/places'

/** A place that phones are located by: a Wi-Fi network or a phone mast whose position the service has learned. */
interface Learned {
  id: string
  lat: number
  lon: number
  observations: number
  accuracy: number
  /** Who has told of it. It never leaves the service; without anybody the anchor goes. */
  voters: string[]
}

export interface WifiAnchor extends Learned {
  type: 'wifi'
  bssid: string
  /** Empty for a hidden network. */
  ssid: string
}

interface CellAnchor extends Learned {
  type: 'cell'
  cellKey: string | null
  mcc: string
  mnc: string
  lac: string
  cid: string
  networkType: string
  operatorName: string
  avgSignalStrength: number | null
}

export type Anchor = WifiAnchor | CellAnchor

/** By which rule an anchor counts as confirmed: enough people, or, as it was before, enough observations. */
export function confirmedBy({ voters, observations }: Anchor) {
  if (voters.length >= 3) return 'independent'
  return observations >= 100 ? 'legacy' : null
}

/** An anchor as the administration gets it. */
export function anchorRecord(anchor: Anchor) {
  const { voters: _, ...record } = anchor
  return { ...record, isVerified: confirmedBy(anchor) !== null }
}

/** Hardly anybody drives there: what was learned abroad comes from emulators, test phones and mistakes. */
export function isAbroad(anchor: Anchor) {
  const { lat, lon } = anchor
  return (anchor.type === 'cell' && anchor.mcc !== '250') || lat < 41 || lat > 82 || lon < 19 || lon > 180
}

/** Deletes one anchor, whoever has told of it. */
export function rollBack(state: State, modality: Anchor['type'], key: string) {
  const anchor = [...state.anchors.values()].find(
    anchor => anchor.type === modality && (anchor.type === 'wifi' ? anchor.bssid : anchor.cellKey) === key,
  )
  if (!anchor) throw notFound()
  state.anchors.delete(anchor.id)
  for (const id of anchor.voters) state.users.get(id)!.hidden.anchors.rolled_back++
}

const toldBy = (state: State, userId: string) =>
  [...state.anchors.values()].filter(({ voters }) => voters.includes(userId))

/** How many anchors somebody has told of that still count. */
export const countVoices = (state: State, userId: string) => toldBy(state, userId).length

/** Takes somebody's word out of all anchors; what others have said stays. Gives how many there were. */
export function takeBackVoices(state: State, userId: string) {
  const told = toldBy(state, userId)
  for (const anchor of told) {
    const others = anchor.voters.filter(id => id !== userId)
    anchor.observations = Math.round((anchor.observations * others.length) / anchor.voters.length)
    anchor.voters = others
    if (!others.length) state.anchors.delete(anchor.id)
  }
  return told.length
}

const networks = ['Kafe_Yantar', 'Dom', 'AZS_Mayak', 'Avtoservis', 'Gostinica', 'Parkovka', 'Apteka', 'Sklad']

/** What all anchors have, by number: they lie in spirals around the known places, and two thirds are confirmed. */
function learned(type: Anchor['type'], number: number): Learned {
  const { latitude, longitude } = places[number % places.length]!
  const degrees = (type === 'wifi' ? 0.0008 : 0.004) * Math.sqrt(number / places.length)
  const [people, observations] = [
    [1, 8],
    [4, 60],
    [3, 35],
    [2, 14],
    [5, 90],
    [2, 140],
  ][number % 6]!
  return {
    id: `00000000-0000-4000-8000-0000${type === 'wifi' ? 2 : 3}${String(number).padStart(7, '0')}`,
    lat: latitude + degrees * Math.sin(number * 2.4),
    lon: longitude + 1.7 * degrees * Math.cos(number * 2.4),
    observations: observations! + (number % 7),
    accuracy: 12 + (number % 40),
    voters: keys.map((_, index) => idOf(keys[(index + number) % keys.length]!)).slice(0, people),
  }
}

function wifi(number: number): WifiAnchor {
  const digits = number.toString(16).toUpperCase().padStart(4, '0')
  const bssid = `02:4B:56:10:${digits.slice(0, 2)}:${digits.slice(2)}`
  const ssid = number === 7 ? '' : `${networks[number % networks.length]}_${digits}`
  return { ...learned('wifi', number), type: 'wifi', bssid, ssid }
}

function cell(number: number): CellAnchor {
  const [mcc, mnc, lac, cid] = [
    '250',
    number % 2 ? '91' : '92',
    '3901',
    String(20_000 + number * 13),
  ] as const
  return {
    ...learned('cell', number),
    accuracy: 300 + (number % 9) * 150,
    type: 'cell',
    cellKey: [mcc, mnc, lac, cid].join(':'),
    ...{ mcc, mnc, lac, cid },
    networkType: number % 4 ? 'lte' : 'gsm',
    operatorName: number % 2 ? 'Маяк' : 'Берег',
    avgSignalStrength: -70 - (number % 40),
  }
}

const count = (from: number, many: number) => Array.from({ length: many }, (_, index) => from + index)

const add = (state: State, anchors: Anchor[]) =>
  anchors.forEach(anchor => state.anchors.set(anchor.id, anchor))

export function plantAnchors(state: State) {
  add(state, [...count(1, 240).map(wifi), ...count(1, 40).map(cell)])
  add(state, [
    { ...wifi(241), ssid: 'Test', lat: 40, lon: -100 },
    { ...cell(41), mcc: '310', cellKey: '310:91:3901:20533', operatorName: 'Test' },
    { ...cell(42), cellKey: null, lat: 1.35, lon: 103.8 },
  ])
}

/** As many networks as the map shows at once, and some hundred abroad. */
export function plantManyAnchors(state: State) {
  add(state, count(1000, 5000).map(wifi))
  const abroad = count(6000, 400).map(wifi)
  add(
    state,
    abroad.map((anchor, index) => ({ ...anchor, ssid: 'AndroidWifi', lat: 30 + index / 100, lon: -100 })),
  )
}
