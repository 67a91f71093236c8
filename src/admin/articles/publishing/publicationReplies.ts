import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, lenient, numeric, object, time } from '@/lib/defineContract'
import { asRecord } from '@/lib/unknown'
import { AdminArticle } from '../adminArticle'

const Publication = defineContract(
  'ADMIN_PUBLICATION_INVALID',
  object({ article: AdminArticle, publishResults: lenient(v.record(v.string(), v.unknown())) }),
)
export function readPublication(reply: unknown, articleId: AdminArticle['id']) {
  const publication = Publication.read(reply)
  if (publication.article.id !== articleId) throw codedError('ADMIN_PUBLICATION_INVALID')
  return publication
}

const Deletion = defineContract(
  'ADMIN_ARTICLE_DELETION_INVALID',
  object({
    deleted: v.optional(v.custom<unknown>(deleted => deleted !== false)),
    articleId: v.optional(numeric),
  }),
)
export function assertArticleDeleted(reply: unknown, id: AdminArticle['id']) {
  const { articleId = id } = Deletion.read(reply)
  if (articleId !== id) throw codedError('ADMIN_ARTICLE_DELETION_INVALID')
}

const PendingDeletion = object({
  deleted: v.literal(false),
  pendingDeletion: v.literal(true),
  article: v.intersect([
    AdminArticle,
    v.object({ status: v.literal('archived'), deletion_requested_at: time }),
  ]),
})
/** The article, when some channel still has posts of it; the service says no to its deletion then. */
export function readArticlePendingDeletion(
  failure: unknown,
  articleId: AdminArticle['id'],
): AdminArticle | null {
  const reply = v.safeParse(PendingDeletion, asRecord(asRecord(failure).response).data)
  return reply.success && reply.output.article.id === articleId ? reply.output.article : null
}
