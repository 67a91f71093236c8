import * as v from 'valibot'
import { sessionStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { adminProfile } from '../../access/adminSession'
import { ArticleForm } from './articleForm'

/** What is being written. */
const ArticleDraft = v.object({
  /** The article; without one it is new. */
  id: v.optional(v.number()),
  /** Whether it was on the site when that began; unknown of one that is published from here. */
  status: v.optional(v.string()),
  form: ArticleForm,
  /** As it was when that began. */
  before: ArticleForm,
  /** As it was sent last, while no answer has come. */
  sent: v.optional(ArticleForm),
})
export type ArticleDraft = v.InferOutput<typeof ArticleDraft>

/** Several administrators may use the same tab in turn. */
const place = () => `adminArticleDraft:${adminProfile.value?.id}`

/** Keeps in this tab what is written, so that neither a reload nor a sign-in that runs out costs it. */
export function keepDraft(draft: ArticleDraft | null) {
  if (draft) sessionStore.write(place(), JSON.stringify(draft))
  else sessionStore.remove(place())
}

/** What the same administrator has left unfinished here. */
export function readKeptDraft(): ArticleDraft | null {
  const kept = v.safeParse(ArticleDraft, parseJson(sessionStore.read(place())))
  return kept.success ? kept.output : null
}
