let last = { kmh: 0, at: 0 }

/** How fast the driver goes now, in km/h. */
export const updateUserSpeed = (kmh: number) => void (last = { kmh, at: Date.now() })

/** The last known speed in km/h; null when it is older than `within` milliseconds. */
export const recentSpeed = (within: number) => (Date.now() - last.at < within ? last.kmh : null)

export const forgetSpeed = () => void (last = { kmh: 0, at: 0 })
