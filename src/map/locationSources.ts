import { defineTexts } from '@/lib/texts'

const labels = {
  gps: ['GPS-сигнал', 'GPS signal'],
  'gps-strict-unanchored': ['GPS (спутниковая проверка)', 'GPS (satellite check)'],
  'gps-unverified-navigation': ['GPS (только на устройстве)', 'GPS (on this device only)'],
  'gps-simulator': ['симулятор GPS', 'GPS simulator'],
  glonass: ['ГЛОНАСС', 'GLONASS'],
  fused: ['комбинированный сигнал', 'combined signal'],
  wifi: ['Wi-Fi-сигнал', 'Wi-Fi signal'],
  network: ['сеть', 'network'],
  bluetooth: ['Bluetooth-маяк', 'Bluetooth beacon'],
  'wifi-rtt': ['Wi-Fi RTT-якорь', 'Wi-Fi RTT anchor'],
  'wifi-rtt-verified': ['Wi-Fi RTT-якорь', 'Wi-Fi RTT anchor'],
  'wifi-fingerprint': ['Wi-Fi-отпечаток', 'Wi-Fi fingerprint'],
  cell: ['сотовая сеть', 'mobile network'],
  'cell-fingerprint': ['сотовый fingerprint', 'mobile network fingerprint'],
  'unified-fingerprint': ['комбинированный fingerprint', 'combined fingerprint'],
  'ip-api': ['IP-геолокация', 'IP address'],
  ipapi: ['IP-геолокация', 'IP address'],
  ipwho: ['IP-геолокация', 'IP address'],
  'ip-geoip': ['IP-геолокация', 'IP address'],
  web: ['браузер', 'browser'],
  'web-watch': ['браузер', 'browser'],
  native: ['устройство', 'device'],
  stationary: ['экономный режим', 'power saving'],
  prediction: ['прогноз позиции', 'predicted position'],
  'dead-reckoning': ['инерциальная навигация', 'inertial navigation'],
  inertial: ['инерциальная навигация', 'inertial navigation'],
  'inertial-nav': ['инерциальная навигация', 'inertial navigation'],
  websocket: ['сервер', 'server'],
  cached: ['сохранённая позиция', 'saved position'],
  default: ['не определён', 'unknown'],
} as const
const t = defineTexts('map.location.source', labels)

/** What people are told about where a position comes from. */
export function locationSourceLabel(source: unknown): string {
  const name = String(source ?? '')
    .trim()
    .toLowerCase()
    .replaceAll('_', '-')
  return t(Object.hasOwn(labels, name) ? (name as keyof typeof labels) : 'default')
}
