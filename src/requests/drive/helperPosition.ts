import { defineTexts } from '@/lib/texts'

/* Where the position of a helper comes from, and how good it is. */

const sources = {
  gps: ['GPS', 'GPS'],
  agps: ['A-GPS', 'A-GPS'],
  wifi: ['WiFi', 'Wi-Fi'],
  bluetooth: ['Bluetooth', 'Bluetooth'],
  dead_reckoning: ['Инерция', 'Estimated'],
  prediction: ['Прогноз', 'Predicted'],
  websocket: ['WS', 'WS'],
  fused: ['Fusion', 'Fusion'],
  stationary: ['Эконом', 'Power saving'],
  network: ['Сеть', 'Network'],
} as const
const sourceTexts = defineTexts('tracker.source', sources)
export const getSourceName = (source: string) =>
  sourceTexts(Object.hasOwn(sources, source) ? (source as keyof typeof sources) : 'network')

const signalTexts = defineTexts('tracker.signal', {
  excellent: ['Отлично', 'Excellent'],
  good: ['Хорошо', 'Good'],
  fair: ['Средне', 'Fair'],
  weak: ['Слабо', 'Weak'],
  poor: ['Плохо', 'Poor'],
})
const signals = [
  { upTo: 5, level: 5, name: 'excellent' },
  { upTo: 15, level: 4, name: 'good' },
  { upTo: 50, level: 3, name: 'fair' },
  { upTo: 200, level: 2, name: 'weak' },
  { upTo: Infinity, level: 1, name: 'poor' },
] as const
export function getSignalForAccuracy(meters: number) {
  const { level, name } = signals.find(({ upTo }) => meters <= upTo)!
  return { level, label: signalTexts(name) }
}
