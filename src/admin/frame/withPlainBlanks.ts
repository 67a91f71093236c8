/** What is pasted from letters and spreadsheets has no-break spaces and tabs, which look like blanks and are found nowhere. */
export const withPlainBlanks = (text: string) => text.trim().replace(/\s+/g, ' ')
