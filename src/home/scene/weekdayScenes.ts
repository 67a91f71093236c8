const renditions = import.meta.glob<string>('../pictures/*day-{day,night}-*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
})

export const WEEKDAY_NAMES = Object.freeze([
  'monday',
  'tuesday',
  'wednesday',
  'thursday',
  'friday',
  'saturday',
  'sunday',
] as const)

export type SceneKey = `${(typeof WEEKDAY_NAMES)[number]}-${'day' | 'night'}`

/** Which scene belongs to a day. The night is that of the theme, whatever the hour. */
export function weekdaySceneKey(date: Date, isDark: boolean): SceneKey {
  const weekday = WEEKDAY_NAMES[(date.getDay() + 6) % 7] ?? 'monday'
  return `${weekday}-${isDark ? 'night' : 'day'}`
}

export const scenePictures = (key: SceneKey) => ({
  small: renditions[`../pictures/${key}-960.webp`],
  large: renditions[`../pictures/${key}-1600.webp`],
})
