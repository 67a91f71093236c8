/*
 * Exports an empty table: no profile route has another form.
 */
import type { Forms } from './forms'

export const profileForms: Forms = {}
