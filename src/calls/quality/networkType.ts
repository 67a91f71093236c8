interface MeasuredNavigator extends Navigator {
  /** Not every browser tells. */
  connection?: { effectiveType?: string }
}

/** How fast the device's connection is by the browser's own measure, such as "4g". */
export const networkType = () => (navigator as MeasuredNavigator).connection?.effectiveType ?? 'unknown'
