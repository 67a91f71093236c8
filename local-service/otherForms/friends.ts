/*
 * Exports an empty table: no friends route has another form.
 */
import type { Forms } from './forms'

export const friendsForms: Forms = {}
