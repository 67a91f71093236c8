import type { RequestOptions } from './requestOptions'

type Value = Blob | string | number | null | undefined

/** A form for uploads. A list gives the field several times; fields without a value are left out. */
export function form(fields: Record<string, Value | Value[]>): RequestOptions {
  const data = new FormData()
  for (const [name, values] of Object.entries(fields)) {
    for (const value of [values].flat()) {
      if (value instanceof Blob) data.append(name, value)
      else if (value !== null && value !== undefined) data.append(name, String(value))
    }
  }
  return { data }
}

/** Under this name, whatever the file is called on the device. */
export const asFile = (content: Blob, name: string) => new File([content], name, { type: content.type })

/** Under its own name where it has one; recordings and pictures from a canvas have none. */
export const withName = (content: Blob, otherwise: string) =>
  content instanceof File && content.name ? content : asFile(content, otherwise)
