import * as v from 'valibot'
import { computed, ref, watch } from 'vue'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { statusOf } from '@/server/api/requestErrors'
import { failureTextByStatus } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { isSame } from '../../frame/isSame'
import { ArticleReplyContract, type AdminArticle } from '../adminArticle'
import type { PublishingState } from '../publishing/usePublishing'
import { fetchArticlePage, type ArticleList } from '../useArticles'
import {
  articleBody,
  ArticleForm,
  charactersOverLimit,
  formOf,
  LONGEST_MEDIA_URL,
  MOST_MEDIA,
} from './articleForm'
import t from './editorTexts'
import { keepDraft, readKeptDraft, type ArticleDraft } from './keptDraft'
import { useArticleMedia } from './useArticleMedia'

/** Writes an article, new or old. */
export function useArticleEditor(list: ArticleList, publishing: PublishingState) {
  const draft = ref<ArticleDraft | null>(readKeptDraft())
  /** Said until it is saved, also while the service has it already and publishes it. */
  const isNew = ref(!draft.value?.id)
  /** Why it has not been saved. */
  const mistake = ref('')
  /** It has been tried to save it: from then on fields say that they are missing. */
  const isTried = ref(false)
  const isPublishing = ref(false)
  const media = useArticleMedia(computed(() => draft.value?.form))
  const { photos, films, uploads, isFull } = media

  const isBusy = computed(() => publishing.change.busy.value || isPublishing.value || uploads.isSending.value)
  const isWritten = computed(() => {
    if (!draft.value) return false
    const { form, before } = draft.value
    return Boolean(photos.address.value || films.address.value) || !isSame(form, before)
  })
  protectDraft(() => isWritten.value || uploads.isSending.value)
  watch([draft, isWritten], () => keepDraft(isWritten.value ? draft.value : null), { deep: true })

  function open(article?: AdminArticle) {
    if (article?.deletion_requested_at) return
    mistake.value = ''
    isTried.value = false
    media.forget()
    isNew.value = !article
    draft.value = { id: article?.id, status: article?.status, form: formOf(article), before: formOf(article) }
  }
  function close() {
    draft.value = null
    media.forget()
  }

  /** Whether it can be sent; else the fields or a line above the buttons say why not. */
  function check({ form }: ArticleDraft): boolean {
    isTried.value = true
    mistake.value = ''
    // Nobody means to lose an address that they have typed, or a file that didn't get through.
    // Whether a link leads to a film, and not to a page with it, shows only once it is added.
    const isFilmLeft = Boolean(films.address.value.trim())
    if (isFilmLeft) films.mistake.value = t(isFull.value ? 'editor.mediaLimit' : 'editor.videoUnseen')
    if (isFilmLeft || !photos.add() || uploads.hasFailed.value) return false
    const addresses = [...form.image_urls, ...form.video_urls]
    if (addresses.length > MOST_MEDIA) mistake.value = t('editor.mediaLimit')
    else if (addresses.some(address => address.length > LONGEST_MEDIA_URL))
      mistake.value = t('editor.addressTooLong')
    const isTooLong = (['title', 'preview_text', 'content'] as const).some(field =>
      charactersOverLimit(form, field),
    )
    return !mistake.value && !isTooLong && Boolean(form.title.trim() && form.content.trim())
  }

  /** An attempt without an answer may have made the article: it is gone on with, and not made twice. */
  async function findSent(current: ArticleDraft) {
    const { id, sent } = current
    if (id || !sent) return
    const { articles } = await fetchArticlePage({ status: 'draft', offset: 0 })
    current.id = articles.find(({ title, content }) => title === sent.title && content === sent.content)?.id
    current.sent = undefined
  }

  /** What is to be sent, if it can be. */
  function ready(): ArticleDraft | null {
    const current = draft.value
    return current && !isBusy.value && check(current) ? current : null
  }
  /** What has been written meanwhile is still to be saved. */
  function finish() {
    if (isWritten.value) isNew.value = false
    else close()
  }

  /** Whether nobody else has changed it meanwhile. Whoever has been told so and saves again replaces that. */
  async function isUnchanged(current: ArticleDraft) {
    const now = current.id && (await list.lookUp(current.id))
    // The service refuses what is being deleted, and says so.
    if (!now || now.deletion_requested_at) return true
    const hasMoved = current.status && now.status && current.status !== now.status
    // An earlier attempt whose reply was lost may have changed it.
    const known = [current.before, current.sent ?? current.before].map(articleBody)
    if (!hasMoved && known.some(body => isSame(body, articleBody(formOf(now))))) return true
    Object.assign(current, { status: now.status, before: formOf(now) })
    return false
  }

  async function send(current: ArticleDraft): Promise<AdminArticle> {
    await findSent(current)
    const { id } = current
    const sent = (current.sent = v.parse(ArticleForm, current.form))
    const body = articleBody(sent)
    const reply = await (
      id
        ? adminRequest(`/articles/${id}`, { method: 'PUT', body })
        : adminRequest('/articles', { method: 'POST', body: { ...body, status: 'draft' } })
    ).catch((failure: unknown) => {
      // It has been deleted: what is written can become a new one.
      if (statusOf(failure) === 404) {
        current.id = current.status = undefined
        isNew.value = true
      }
      throw failure
    })
    const { article } = ArticleReplyContract.read(reply)
    Object.assign(current, { id: article.id, before: sent, sent: undefined })
    list.put(article.id, article)
    return article
  }

  const failed = (failure: unknown) =>
    statusOf(failure) === 409 ? t('editor.conflict') : failureTextByStatus(failure, t('editor.saveFailed'))

  const tell = (text: string) => (mistake.value = text)

  async function save() {
    const current = ready()
    if (!current) return
    const isSaved = await publishing.change.make({
      failed,
      unclear: t('editor.unclear'),
      tell,
      holds: () => isUnchanged(current),
      outdated: t('editor.outdated'),
      async send() {
        const { status } = await send(current)
        current.status ||= status
        useToast().answer('success', t(isNew.value ? 'editor.draftCreated' : 'editor.updated'))
      },
    })
    if (isSaved) finish()
  }

  /** For a new article. */
  async function createAndPublish() {
    const current = ready()
    if (!current) return
    isPublishing.value = true
    const isThere = await publishing.createAndPublish(() => send(current), current.form.to, tell)
    isPublishing.value = false
    if (isThere) finish()
  }

  return {
    draft,
    isNew,
    mistake,
    isTried,
    isBusy,
    isPublishing,
    isWritten,
    media,
    open,
    close,
    save,
    createAndPublish,
  }
}
export type ArticleEditorState = ReturnType<typeof useArticleEditor>
