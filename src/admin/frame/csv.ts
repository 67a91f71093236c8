/**
 * Spreadsheets calculate whatever begins like a formula, also after blanks, and people write what they like. Those that
 * divide cells by semicolons, as in Russian, take the middle of a text for the beginning of a cell, too.
 */
const FORMULA = /^(?=[\s\p{C}]*[=+\-@]|[\t\r])|(\r\n|[;\r\n])(?=["\s\p{C}]*[=+\-@])/gu

/** One cell, which no spreadsheet takes for something to calculate. */
export const escapeCsvCell = (value: unknown) =>
  `"${String(value ?? '')
    .replace(FORMULA, "$1'")
    .replaceAll('"', '""')}"`

/** A table as a file for spreadsheets, which know its letters by the mark at its beginning. */
export function csvFile(rows: readonly (readonly unknown[])[]): Blob {
  const lines = rows.map(cells => `${cells.map(escapeCsvCell).join(',')}\n`)
  return new Blob(['\uFEFF', ...lines], { type: 'text/csv;charset=utf-8' })
}
