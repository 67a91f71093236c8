/**
 * Text as a search compares it: "санкт петербург" finds "Санкт-Петербург" and "Артем" finds "Артём", as many type them.
 * Keyboards of phones put a blank behind each word.
 */
export const searchable = (text: string) =>
  text
    .trim()
    .toLowerCase()
    .replaceAll('ё', 'е')
    .replace(/[\s\p{Dash}]+/gu, ' ')
