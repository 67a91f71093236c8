import IconFull from '~icons/ph/cell-signal-full'
import IconHigh from '~icons/ph/cell-signal-high'
import IconLow from '~icons/ph/cell-signal-low'
import IconMedium from '~icons/ph/cell-signal-medium'
import IconNone from '~icons/ph/cell-signal-none'

/* Where the position of a helper comes from, and how good it is: said alike in both languages. */

const sources: Record<string, string> = {
  gps: 'GPS',
  agps: 'A-GPS',
  wifi: 'WiFi',
  bluetooth: 'Bluetooth',
  dead_reckoning: 'Инерция',
  prediction: 'Прогноз',
  websocket: 'WS',
  fused: 'Fusion',
  stationary: 'Эконом',
}
export const getSourceName = (source: string) => (Object.hasOwn(sources, source) ? sources[source]! : 'Сеть')

const signals = [
  { upTo: 5, label: 'Отлично', icon: IconFull },
  { upTo: 15, label: 'Хорошо', icon: IconHigh },
  { upTo: 50, label: 'Средне', icon: IconMedium },
  { upTo: 200, label: 'Слабо', icon: IconLow },
  { upTo: Infinity, label: 'Плохо', icon: IconNone },
]
/** Of an accuracy in metres. */
export const getSignal = (accuracy: number) => signals.find(({ upTo }) => accuracy <= upTo)!
