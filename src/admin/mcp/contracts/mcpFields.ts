import * as v from 'valibot'
import { time, uuid } from '@/lib/defineContract'

/* Rules for the fields of what the service tells about agents. Blanks around a text don't count. */

export const text = (most: number, least = 1) =>
  v.pipe(v.string(), v.trim(), v.minLength(least), v.maxLength(most))
export const oneOf = <const Options extends readonly string[]>(options: Options) =>
  v.pipe(v.string(), v.trim(), v.picklist(options))
export const wholeNumberBetween = (least: number, most: number) =>
  v.pipe(v.number(), v.integer(), v.minValue(least), v.maxValue(most))

export const scope = v.pipe(text(129), v.regex(/^[a-z][a-z\d_-]{0,63}:[a-z][a-z\d_-]{0,63}$/))
export const operationId = v.pipe(text(120), v.regex(/^[a-z][a-z\d_.:-]*$/))
export const tokenId = v.pipe(text(64), uuid)

export const moment = v.pipe(
  time,
  v.transform(told => new Date(told).toISOString()),
)
export const momentOrNone = v.nullish(
  v.union([
    v.pipe(
      v.literal(''),
      v.transform(() => null),
    ),
    moment,
  ]),
  null,
)

const areDifferent = (values: unknown[]) => new Set(values).size === values.length

/** Texts of which none comes twice. */
export const list = <Item extends v.GenericSchema<unknown, string>>(item: Item, least = 0, most = 64) =>
  v.pipe(
    v.array(item),
    v.minLength(least),
    v.maxLength(most),
    v.check(texts => areDifferent(texts)),
  )

/** Records of which no two have the same name. */
export const uniqueRecords = <Row extends v.GenericSchema>(
  row: Row,
  name: keyof v.InferOutput<Row>,
  least: number,
  most: number,
) =>
  v.pipe(
    v.array(row),
    v.minLength(least),
    v.maxLength(most),
    v.check(rows => areDifferent(rows.map(row => row[name]))),
  )
