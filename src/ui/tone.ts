/** The accent of whatever it stands on; in a template also as the class `tone-…`. */
export type Tone = 'brand' | 'success' | 'warning' | 'danger' | 'none'

export const toneClass = (tone?: Tone) => tone && `tone-${tone}`
