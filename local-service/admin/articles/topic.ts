import { fingerprint } from '../../fingerprint'
import type { State } from '../../state'
import { keepArticleFile } from '../../uploads'
import { articleFiles, type Article } from './article'

/** Something about the project whose facts are checked, with the photo or film that belongs to it. */
export interface Topic {
  topicKey: string
  /** Another one whenever its facts are checked anew. */
  revision: string
  title: string
  mediaUrl: string
  mediaSha256: string
  mediaAlt: string
  mediaType: 'image' | 'video'
}

const topics = [
  {
    topicKey: 'search:nearest',
    title: 'Как находится ближайший помощник',
    file: 'jumpStart',
    mediaAlt: 'Помощник нашёл на тёмной дороге машину, которая не заводится, и подключает провода.',
  },
  {
    topicKey: 'help:jump_start',
    title: 'Что помощник возит с собой',
    file: 'leads',
    mediaAlt: 'Между двумя машинами лежат красный и чёрный провода для прикуривания.',
  },
  {
    topicKey: 'help:film',
    title: 'Прикурить машину за три секунды',
    file: 'film',
    mediaAlt: 'Провода по очереди соединяют севший аккумулятор с заряженным.',
  },
] as const

export function plantTopics(state: State) {
  for (const { file: name, ...topic } of topics) {
    const file = articleFiles[name]
    const fileName = topic.topicKey.replace(/[:_]/g, '-')
    state.topics.set(topic.topicKey, {
      ...topic,
      revision: fingerprint(JSON.stringify(topic)),
      mediaUrl: keepArticleFile(state, file, `project-editorial/${fileName}`),
      mediaSha256: fingerprint(file.bytes),
      mediaType: file.type.startsWith('video/') ? 'video' : 'image',
    })
  }
}

/** By which an author knows whether a draft is still the one that they have read. */
export const articleHash = (article: Article) =>
  fingerprint(
    JSON.stringify([
      article.title,
      article.content,
      article.preview_text,
      article.category,
      article.status,
      article.image_urls,
      article.video_urls,
      article.image_url,
      article.video_url,
    ]),
  )

/** The photo or film that a topic's own would take the place of: the two can't be mixed. */
export function replaceableMedium(article: Article): Pick<Topic, 'mediaUrl' | 'mediaType'> | null {
  const { image_url, image_urls, video_url, video_urls } = article
  if (image_url && !video_url && !video_urls.length) return { mediaUrl: image_url, mediaType: 'image' }
  const isOneFilm =
    video_url && !image_url && !image_urls.length && video_urls.every(url => url === video_url)
  return isOneFilm ? { mediaUrl: video_url, mediaType: 'video' } : null
}

export const sourceKeyOf = ({ topicKey, revision }: Topic) => `project:${topicKey}:${revision}`

export function bind(article: Article, topic: Topic) {
  const [photos, films] = topic.mediaType === 'image' ? [[topic.mediaUrl], []] : [[], [topic.mediaUrl]]
  return Object.assign(article, {
    source_key: sourceKeyOf(topic),
    image_url: photos[0] ?? null,
    image_urls: photos,
    video_url: films[0] ?? null,
    video_urls: films,
    video_thumbnail: '',
  })
}
