import * as v from 'valibot'
import { object, trimmedText, wholeNumber } from '@/lib/defineContract'
import { truncateUserText } from './inShort'

/* What replies with people and their cases have in common. */

/** What somebody is called, only to be shown. */
export const name = v.pipe(
  trimmedText,
  v.transform(text => truncateUserText(text ?? '') || null),
)

/** Blank is as much as null or missing. */
export const blankAsNull = <Rule extends v.GenericSchema>(rule: Rule) =>
  v.optional(
    v.union([
      v.pipe(
        v.nullable(v.literal('')),
        v.transform(() => null),
      ),
      rule,
    ]),
    null,
  )

export const rowsWithUniqueIds = <Row extends v.GenericSchema<unknown, { id: string | number }>>(row: Row) =>
  v.pipe(
    v.array(row),
    v.check(rows => new Set(rows.map(({ id }) => id)).size === rows.length),
  )

/** How many people or requests a page has. */
export const PAGE_SIZE = 50

/** The page and the filters with which a list is asked for. An empty filter filters nothing. */
export type ListFilters = { page: number } & Record<string, string | number | undefined>
export function listQuery(wanted: ListFilters) {
  const given = Object.entries({ limit: PAGE_SIZE, ...wanted }).filter(([, value]) => value)
  return new URLSearchParams(given.map(([name, value]) => [name, String(value)]))
}

/** No page has more rows than it can have, or than there are. */
export const fitsPage = (rows: unknown[], { limit, total }: { limit: number; total: number }) =>
  rows.length <= Math.min(limit, total)

export const positiveInteger = v.pipe(wholeNumber, v.minValue(1))
/** Where a page of people or requests stands in their list. It may have gone meanwhile, and is empty then. */
export const Pagination = v.pipe(
  object({
    total: wholeNumber,
    page: positiveInteger,
    limit: v.pipe(positiveInteger, v.maxValue(100)),
    pages: wholeNumber,
  }),
  v.check(({ total, limit, pages }) => pages === Math.ceil(total / limit)),
)
