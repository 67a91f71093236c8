/**
 * Text as a search compares it: "Артем" finds "Артём", as many type it. Keyboards of phones put a blank behind each
 * word.
 */
export const searchable = (text: string) => text.trim().toLowerCase().replaceAll('ё', 'е')
