/*
 * Exports an empty table: no calls route has another form.
 */
import type { Forms } from './forms'

export const callsForms: Forms = {}
