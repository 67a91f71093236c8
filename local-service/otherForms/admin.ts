/*
 * Exports an empty table: no admin route has another form.
 */
import type { Forms } from './forms'

export const adminForms: Forms = {}
