let last = { kmh: 0, at: 0 }

/** How fast the driver goes now, in km/h. */
export const updateUserSpeed = (kmh: number) => void (last = { kmh, at: Date.now() })

/** Null when nothing was said of it for so many milliseconds. */
export const recentSpeed = (within: number) => (Date.now() - last.at < within ? last.kmh : null)

export const forgetSpeed = () => void (last = { kmh: 0, at: 0 })
