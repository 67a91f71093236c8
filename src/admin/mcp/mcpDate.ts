import { dateAndTime } from '@/lib/exactTime'
import t from './mcpTexts'

/** A moment; without one it has never been. */
export const mcpDate = (time: string | null): string => (time ? dateAndTime(time) : t('value.never'))
