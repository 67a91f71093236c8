/*
 * Carries a run of the editor from generating through reserved to a published article, one step
 * per call of moveOn. beginRun checks the limits and fixes the topic, which the run then keeps,
 * while the channels are worked out anew at each use. runRecord joins the run with the delivery
 * states found on its article.
 */
import type { State } from '../../state'
import { approve, send, sentToday } from '../channels/deliveries'
import { makeVersion } from '../channels/versions'
import { addArticle, type Article } from './article'
import { post } from './posts'
import { bind, sourceKeyOf, type Topic } from './topic'

/** One article that the editor was told to write now. */
interface EditorialRun {
  id: string
  begun_at: string
  state: 'generating' | 'reserved'
  topic: Topic
  /** What has come of it. */
  article_id: number | null
}

export const emptyEditorial = () => ({
  editorialCadence: { mode: 'conservative' as 'conservative' | 'regular', revision: 'none' },
  editorialRuns: new Map<string, EditorialRun>(),
})

const day = 24 * 60 * 60_000

/** Begins a run, or tells why that can't be done now. */
export function beginRun(state: State, id: string): EditorialRun | string {
  const { config, editorialRuns, topics, articles } = state
  if (!config.projectEditorialEnabled) return 'disabled'
  // The day is a rolling window over all stored runs: one begun 23 hours ago blocks the next, one
  // begun exactly 24 hours ago doesn't.
  const isRecent = ({ begun_at }: EditorialRun) => Date.now() - Date.parse(begun_at) < day
  if ([...editorialRuns.values()].some(isRecent)) return 'daily_limit'
  // A source key holds the topic's revision too, so a topic comes up again when its facts change
  // or when the article about it is gone.
  const told = [...articles.values()].map(({ source_key }) => source_key)
  const topic = [...topics.values()].find(topic => !told.includes(sourceKeyOf(topic)))
  if (!topic) return 'no_topic'
  // The run is stored only after this last check, so a refusal doesn't use up the day.
  if (!channelsFor(state, topic).length) return 'no_channel'
  const begun_at = new Date().toISOString()
  const run: EditorialRun = { id, begun_at, state: 'generating', topic, article_id: null }
  editorialRuns.set(id, run)
  return run
}

/** The editor gets on with a run each time somebody looks. */
export function moveOn(state: State, run: EditorialRun) {
  // The first look only reserves; the next one writes the article. Because ??= calls
  // publishArticle only while article_id is null, later looks don't publish again, even if the
  // article has been deleted.
  if (run.state === 'generating') run.state = 'reserved'
  else run.article_id ??= publishArticle(state, run.topic).id
}

/** The channels that get what the editor writes: Instagram only where nobody has to approve each post. */
function channelsFor({ channels, config }: State, { mediaType }: Topic) {
  const { projectAiEnabled, projectVideoAiEnabled } = config.instagram
  // A film needs both settings, a photo only projectAiEnabled.
  const isTrusted = projectAiEnabled && (mediaType === 'image' || projectVideoAiEnabled)
  return [...channels.values()].filter(({ id, connected }) => connected && (id !== 'instagram' || isTrusted))
}

/** Writes about a topic, and sends that to its channels. */
function publishArticle(state: State, topic: Topic): Article {
  const article = addArticle(state, {
    category: 'project',
    title: topic.title,
    preview_text: `[project] ${topic.mediaAlt}`,
    content:
      `${topic.mediaAlt}\n\nТак помогают друг другу водители Kivrel. Создайте заявку, если машина подвела, ` +
      'или включите готовность помочь, если вам по пути.',
    status: 'published',
    published_at: new Date().toISOString(),
  })
  // This has to come before the loop, since sendToInstagram reads the image and video lists that
  // bind fills from the topic.
  bind(article, topic)
  for (const { id } of channelsFor(state, topic)) {
    if (id === 'instagram') sendToInstagram(state, article)
    else post(state, article, id, false)
  }
  return article
}

function sendToInstagram(state: State, article: Article) {
  const { title: caption, image_urls, video_urls } = article
  // bind fills exactly one of the two lists, so no images means that there is a film.
  const medium = image_urls.length
    ? { kind: 'IMAGE' as const, mediaUrls: image_urls }
    : { kind: 'REELS' as const, mediaUrls: video_urls }
  const version = makeVersion(state, article, { ...medium, caption, isAiGenerated: true })
  const delivery = approve(state, article, version)
  const { paused, dailyLimit } = state.config.instagram
  // With a limit of 3 and 3 sent today, 3 < 3 fails and the delivery is approved but not sent
  // here.
  if (!paused && sentToday(state).length < dailyLimit) send(state, delivery)
}

/** How far a run has come; its article may have been deleted since. */
function progressOf({ article_id, state }: EditorialRun, article?: Article) {
  if (!article_id) return state
  if (!article) return 'cancelled'
  // One channel that has it is enough: sent in Telegram and refused by VK still counts as
  // published. Uncertain comes next, and anything else stays reserved.
  const sent = Object.values(article.publication_delivery).map(delivery => delivery.state)
  if (sent.includes('sent')) return 'published'
  return sent.includes('uncertain') ? 'uncertain' : 'reserved'
}

/** A run as administrators see it. */
export function runRecord(state: State, run: EditorialRun) {
  const article = state.articles.get(String(run.article_id))
  // A reserved run without an article shows its channels as pending. Once article_id is set, the
  // article's own deliveries take their place, or an empty object if it was deleted.
  const channels = run.state === 'reserved' ? channelsFor(state, run.topic) : []
  const waiting = channels.map(({ id }) => [id, { state: 'pending' }])
  const sent = Object.entries(article?.publication_delivery ?? {}).map(([name, { state }]) => [
    name,
    { state: state === 'blocked' ? 'failed' : state },
  ])
  return {
    requestId: run.id,
    state: progressOf(run, article),
    articleId: run.article_id,
    deliveries: Object.fromEntries(run.article_id ? sent : waiting),
    reason: null,
  }
}
