import * as v from 'valibot'
import { sessionStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { adminProfile } from '../../access/adminSession'
import { ArticleForm } from './articleForm'

/** What is being written. */
const Draft = v.object({
  /** The article; without one it is new. */
  id: v.optional(v.number()),
  form: ArticleForm,
  /** As it was when that began. */
  before: ArticleForm,
  /** As it was sent last, while no answer has come. */
  sent: v.optional(ArticleForm),
})
export type Draft = v.InferOutput<typeof Draft>

const PLACE = 'adminArticleDraft'

/** Keeps in this tab what is written, so that neither a reload nor a sign-in that runs out costs it. */
export function keepDraft(draft: Draft | null) {
  if (draft) sessionStore.write(PLACE, JSON.stringify({ by: adminProfile.value?.id, draft }))
  else sessionStore.remove(PLACE)
}

/** What the same administrator has left unfinished here. */
export function keptDraft(): Draft | null {
  const kept = v.safeParse(
    v.object({ by: v.literal(adminProfile.value?.id ?? ''), draft: Draft }),
    parseJson(sessionStore.read(PLACE)),
  )
  return kept.success ? kept.output.draft : null
}
