import { listen } from '@/lib/listen'

export interface SensorReadings {
  /** When the accelerometer last told anything. */
  movedAt: number | null
  compass: { heading: number; at: number } | null
}

/** Listens to the sensors that the browser offers until `end` is called. */
export function watchSensors(): { readings: SensorReadings; end: () => void } {
  const readings: SensorReadings = { movedAt: null, compass: null }
  const stops = [
    listen(window, 'devicemotion', ({ acceleration, accelerationIncludingGravity: withGravity }) => {
      // A device without the sensor tells once that it has none.
      if ((acceleration?.x ?? withGravity?.x) != null) readings.movedAt = Date.now()
    }),
    listen(window, 'deviceorientationabsolute', ({ alpha }) => {
      // Told against the clock.
      if (alpha !== null) readings.compass = { heading: (360 - alpha) % 360, at: Date.now() }
    }),
  ]
  return { readings, end: () => stops.forEach(stop => stop()) }
}
