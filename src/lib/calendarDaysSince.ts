const DAY_MS = 24 * 60 * 60 * 1000

const startOfDay = (time: Date | number) => new Date(time).setHours(0, 0, 0, 0)

/** Days of the calendar: yesterday evening is a day ago. Also right across the change to summer time. */
export const calendarDaysSince = (date: Date, now: number) =>
  Math.round((startOfDay(now) - startOfDay(date)) / DAY_MS)
