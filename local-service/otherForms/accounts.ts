/*
 * Exports an empty table: no accounts route has another form.
 */
import type { Forms } from './forms'

export const accountsForms: Forms = {}
