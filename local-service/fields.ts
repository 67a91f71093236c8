import * as v from 'valibot'

/** A phone number as it is stored, +7 and ten digits, or null when the text is none. */
export function readPhone(text: string): string | null {
  const match = /^(?:8|\+?7)(\d{10})$/.exec(text.replace(/[\s()-]/g, ''))
  return match && `+7${match[1]}`
}

export const phone = v.pipe(
  v.string(),
  v.check(text => readPhone(text) !== null, 'Некорректный номер телефона'),
  v.transform(text => readPhone(text)!),
)

export const email = v.pipe(v.string(), v.trim(), v.toLowerCase(), v.email('Некорректный email'))

/** The client knows these refusals by their words. */
export const newPassword = v.pipe(
  v.string(),
  v.minLength(8, 'Пароль короче 8 символов'),
  v.check(text => /\p{L}/u.test(text) && /\d/.test(text), 'Пароль должен содержать буквы и цифры'),
)

export const latitude = v.pipe(v.number(), v.minValue(-90), v.maxValue(90))
export const longitude = v.pipe(v.number(), v.minValue(-180), v.maxValue(180))

/** A number in a query, which arrives as text. */
export const queryNumber = v.pipe(v.string(), v.nonEmpty(), v.transform(Number), v.number())

/** How many rows of a list, or how many to leave out. */
export const rows = v.pipe(queryNumber, v.integer(), v.minValue(0))

/** How many rows of a list somebody asks for, where the service sends only so many at once. */
export const rowsUpTo = (most: number) => v.pipe(rows, v.minValue(1), v.maxValue(most))
