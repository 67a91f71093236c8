export const BAR_WIDTH = 4
export const WAVE_HEIGHT = 28

/** Draws one bar beside the other, each as high as so many percent. */
export const waveformPath = (bars: readonly number[], from = 0) =>
  bars
    .map((percent, place) => {
      const height = (percent / 100) * WAVE_HEIGHT
      return `M${(from + place + 0.5) * BAR_WIDTH} ${(WAVE_HEIGHT - height) / 2}v${height}`
    })
    .join('')
