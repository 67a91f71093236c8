import { formatFigure } from '@/ui/formatFigure'
import t from './backupTexts'

const KB = 1024
const units = [
  ['unit.gb', KB ** 3],
  ['unit.mb', KB ** 2],
  ['unit.kb', KB],
] as const

export function formatBackupSize(bytes: number): string {
  const [unit, size] = units.find(([, size]) => bytes >= size) ?? ['unit.bytes', 1]
  return t(unit, { value: formatFigure(bytes / size, { maximumFractionDigits: 1 }) })
}
