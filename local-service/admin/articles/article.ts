/*
 * Defines what an article is, fills the service with demo articles and holds the few functions
 * through which others create, find and show them. plantArticles stores the pictures and the film
 * through keepArticleFile, then passes each draft to addArticle, which gives the id and puts the
 * article into state.articles. Editing goes through findUndeleted, so an article on its way out
 * can't be changed. publicArticle cuts an article down to the fields that are for everybody.
 */
import { readFileSync } from 'node:fs'
import { find, refusedByCode } from '../../refusal'
import type { State } from '../../state'
import { keepArticleFile } from '../../uploads'
import type { ChannelName, Delivery } from '../channels/channel'

export interface Article {
  id: number
  title: string
  preview_text: string | null
  content: string
  category: 'news' | 'project'
  /**
   * Lead picture, null when there is none. In the demo articles it repeats the first entry of
   * image_urls, so whoever counts media has to allow for the same address appearing twice.
   */
  image_url: string | null
  image_urls: string[]
  video_url: string | null
  video_urls: string[]
  video_thumbnail: string | null
  /**
   * An ISO time in UTC. The demo drafts and the archived demo article have null here, so don't
   * take it as present for every status.
   */
  published_at: string | null
  views_count: number
  status: 'published' | 'draft' | 'archived'

  /* What only the administration knows. */
  published_to_telegram: boolean
  published_to_vk: boolean
  published_to_max: boolean
  created_at: string
  author_name: string
  /** The topic of the project that it is about. */
  source_key: string | null
  /** Set while its posts are still being removed from the channels. */
  deletion_requested_at: string | null
  /**
   * Both records are partial: a channel has an entry only once something has been recorded for it,
   * so a missing key must be expected when reading.
   */
  publication_delivery: Partial<Record<ChannelName, Delivery>>
  deletion_delivery: Partial<Record<ChannelName, { state: string; confirmed: number; remaining: number }>>
}

/**
 * The keys double as file extensions, and `file` accepts no other kind, so a new format has to be
 * entered here first.
 */
const types = { svg: 'image/svg+xml', webm: 'video/webm' }
/**
 * Reads synchronously, relative to this module. As articleFiles is built on import, a missing file
 * makes the import fail rather than a later request.
 */
const file = (name: string, kind: keyof typeof types) => ({
  type: types[kind],
  bytes: readFileSync(new URL(`files/${name}.${kind}`, import.meta.url)),
})
export const articleFiles = {
  jumpStart: file('jump-start', 'svg'),
  leads: file('leads', 'svg'),
  film: file('jump-start', 'webm'),
  bridge: file('bridge', 'svg'),
  distance: file('distance', 'svg'),
}

/**
 * An article as written down for the demo. `pictures` and `film` name entries of articleFiles, and
 * `hoursAgo` stands for a date; plantArticles turns these three into real fields and doesn't store
 * them. Leaving out `status` means published.
 */
type Draft = Pick<Article, 'title' | 'preview_text' | 'content' | 'category'> &
  Partial<Article> & {
    hoursAgo: number
    pictures?: (keyof typeof articleFiles)[]
    film?: keyof typeof articleFiles
  }

/** The demo articles; their order gives their ids. */
const drafts: Draft[] = [
  {
    category: 'news',
    title: 'Как прикурить машину и не сжечь электронику',
    preview_text: 'Четыре клеммы, один порядок. И почему минус цепляют не на аккумулятор.',
    content:
      'Поставьте машины рядом, но так, чтобы они не касались друг друга. Заглушите обе и выключите всё, что ест ток: ' +
      'фары, печку, музыку.\n\n' +
      '1. Красный провод: плюс севшего аккумулятора.\n' +
      '2. Второй конец красного: плюс заряженного.\n' +
      '3. Чёрный провод: минус заряженного.\n' +
      '4. Второй конец чёрного: голый металл на двигателе севшей машины, подальше от аккумулятора.\n\n' +
      'Заведите машину помощника, подождите пять минут и пробуйте завести свою. Снимайте провода в обратном порядке. ' +
      'После этого не глушите двигатель хотя бы полчаса.\n\n' +
      'Если машина не схватилась с третьего раза, дело, скорее всего, не в аккумуляторе. Не мучайте стартер, ' +
      'попросите о буксировке.',
    hoursAgo: 25,
    pictures: ['jumpStart', 'leads'],
    film: 'film',
    views_count: 412,
  },
  {
    category: 'news',
    title: 'Мост откроют в пятницу',
    preview_text: 'Ремонт закончили на неделю раньше. До пятницы остаётся одна полоса в каждую сторону.',
    content:
      'Эстакадный мост откроют для движения в пятницу в шесть утра. До этого машины едут по одной полосе в каждую ' +
      'сторону, а грузовики идут в объезд.\n\n' +
      'Утром у въезда собирается пробка минут на двадцать. Если можете, выезжайте до половины восьмого.\n\n' +
      'Источник: Городские новости — https://news.invalid/most',
    hoursAgo: 3 * 24,
    pictures: ['bridge'],
    views_count: 1280,
  },
  {
    category: 'project',
    title: 'Какие значки добавить помощникам?',
    preview_text: 'Выбираем три новых значка. Голосовать можно до воскресенья.',
    content:
      'Значки показывают, чем человек силён: один заведёт любую машину, другой вытащит из любого сугроба. ' +
      'Хотим добавить ещё три и просим вас выбрать.\n\n' +
      'Голосование проходит в Telegram-канале Kivrel: https://telegram.invalid/kivrel/12',
    hoursAgo: 5,
    views_count: 96,
  },
  {
    category: 'news',
    title: 'Когда менять резину на зимнюю',
    preview_text: 'Не по календарю, а по термометру: семь градусов тепла днём.',
    content:
      'Летняя резина твердеет уже при семи градусах тепла. Машина ещё едет, но останавливается на несколько метров ' +
      'дальше. Меняйте, когда днём держится меньше семи градусов, и не ждите первого снега: в этот день очередь на ' +
      'шиномонтаж до вечера.\n\n' +
      'Прогноз на две недели: https://weather.invalid/kaliningrad. Что проверить перед зимой, собрала наша ' +
      '[памятка](https://tips.invalid/winter).',
    hoursAgo: 9 * 24,
    views_count: 730,
  },
  {
    category: 'project',
    title: 'Помощники видят расстояние до заявки',
    preview_text: null,
    content:
      'В списке заявок теперь видно, сколько до человека ехать: по дорогам, а не по прямой. Чтобы расстояние ' +
      'появилось, разрешите приложению знать, где вы.',
    hoursAgo: 12 * 24,
    pictures: ['distance'],
    views_count: 255,
  },
  {
    category: 'news',
    title: 'Черновик',
    preview_text: null,
    content: 'Ещё пишем.',
    status: 'draft',
    hoursAgo: 0,
  },
  {
    category: 'project',
    title: 'Как помощники находят заявку',
    preview_text: '[project] Кто первым узнаёт, что вам нужна помощь.',
    content:
      'Заявку видят помощники, которые сейчас рядом и готовы выехать. Чем ближе человек, тем раньше он о ней узнаёт.',
    status: 'draft',
    hoursAgo: 2,
    pictures: ['distance'],
  },
  {
    category: 'news',
    title: 'Закрытие моста',
    preview_text: 'Мост закроют на ночь.',
    content: 'Эстакадный мост закроют с полуночи до шести утра. Объезд через улицу Дзержинского.',
    status: 'archived',
    hoursAgo: 10 * 24,
    pictures: ['bridge'],
  },
]

/** What there is to read, with its pictures and the film. */
export function plantArticles(state: State) {
  // Stores one of the files under its own name and gives the address that goes into the article.
  const keep = (name: keyof typeof articleFiles) => keepArticleFile(state, articleFiles[name], name)

  // The order matters beyond the ids themselves: plantPublications picks articles 1, 2, 3 and 8 by
  // number, so a draft inserted in the middle would shift its examples to other articles. Taking
  // the three demo fields out here keeps them from the stored article.
  for (const { hoursAgo, pictures = [], film, ...draft } of drafts) {
    const [images, films] = [pictures.map(keep), film ? [keep(film)] : []]
    // Dates are relative to the moment of planting, so the demo doesn't age: 25 hours ago is
    // always just over a day before the start.
    const written = new Date(Date.now() - hoursAgo * 60 * 60 * 1000).toISOString()
    // Only drafts that name no status count as out. The two drafts and the archived article name
    // theirs, so they get no publication date and no Telegram or VK flag.
    const isOut = draft.status === undefined
    // `draft` is spread last, so a status it names replaces 'published'. Fields it leaves out,
    // such as views_count, fall to the defaults of addArticle.
    addArticle(state, {
      status: 'published',
      image_url: images[0] ?? null,
      image_urls: images,
      video_url: films[0] ?? null,
      video_urls: films,
      published_at: isOut ? written : null,
      created_at: written,
      published_to_telegram: isOut,
      published_to_vk: isOut,
      ...draft,
    })
  }
}

/** Ids are given in turn, and never again: what was published of an article outlives it. */
export function addArticle(
  state: State,
  fields: Pick<Article, 'title' | 'content' | 'category'> & Partial<Article>,
): Article {
  // The counter is raised before use, so after the eight demo articles the next one gets 9, even
  // if some have been deleted. `fields` comes last and overrides any default, including with an
  // explicit undefined, so callers should leave out what they don't know.
  const article: Article = {
    id: ++state.lastArticleId,
    preview_text: null,
    image_url: null,
    image_urls: [],
    video_url: null,
    video_urls: [],
    video_thumbnail: '',
    published_at: null,
    views_count: 0,
    status: 'draft',
    published_to_telegram: false,
    published_to_vk: false,
    published_to_max: false,
    created_at: new Date().toISOString(),
    author_name: 'Редакция Kivrel',
    source_key: null,
    deletion_requested_at: null,
    publication_delivery: {},
    deletion_delivery: {},
    ...fields,
  }
  // Keys are strings because ids arrive as text from the route; look up with '9', not 9.
  state.articles.set(String(article.id), article)
  return article
}

/** An article that somebody wants to change or publish: one that is being deleted is left alone. */
export function findUndeleted({ articles }: State, id: string | undefined): Article {
  const article = find(articles, id)
  // The mark alone decides, whatever the status, so an archived article can still be edited as
  // long as nobody has asked for its deletion.
  if (!article.deletion_requested_at) return article
  throw refusedByCode(409, 'ARTICLE_DELETION_PENDING', 'Статья удаляется')
}

/**
 * A list of what is allowed, not of what is hidden: a field newly added to Article stays private
 * until it is named here. Status and channel data are left out.
 */
const PUBLIC = [
  'id',
  'title',
  'preview_text',
  'content',
  'category',
  'image_url',
  'image_urls',
  'video_url',
  'video_urls',
  'video_thumbnail',
  'published_at',
  'views_count',
] as const
/** What everybody may know of an article. */
export const publicArticle = (article: Article) =>
  Object.fromEntries(PUBLIC.map(name => [name, article[name]]))
