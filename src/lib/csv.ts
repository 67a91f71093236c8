/**
 * A table as a file for spreadsheets, which know its letters by the mark at its beginning. Whether a cell is something
 * to calculate is for whoever knows where its words come from.
 */
export function csvFile(rows: readonly (readonly string[])[]): Blob {
  const quoted = (cell: string) => `"${cell.replaceAll('"', '""')}"`
  const lines = rows.map(cells => `${cells.map(quoted).join(',')}\n`)
  return new Blob(['\uFEFF', ...lines], { type: 'text/csv;charset=utf-8' })
}
