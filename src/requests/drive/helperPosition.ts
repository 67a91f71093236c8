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
  { upTo: 5, level: 5, label: 'Отлично' },
  { upTo: 15, level: 4, label: 'Хорошо' },
  { upTo: 50, level: 3, label: 'Средне' },
  { upTo: 200, level: 2, label: 'Слабо' },
  { upTo: Infinity, level: 1, label: 'Плохо' },
]
export const getSignalForAccuracy = (meters: number) => signals.find(({ upTo }) => meters <= upTo)!
