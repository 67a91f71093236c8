import { readFileSync } from 'node:fs'
import type { Article, State } from './state'
import { keepFile } from './uploads'

const types = { svg: 'image/svg+xml', webm: 'video/webm' }
const file = (name: string, kind: keyof typeof types) => ({
  type: types[kind],
  bytes: readFileSync(new URL(`articles/${name}.${kind}`, import.meta.url)),
})
const files = {
  jumpStart: file('jump-start', 'svg'),
  leads: file('leads', 'svg'),
  film: file('jump-start', 'webm'),
  bridge: file('bridge', 'svg'),
  distance: file('distance', 'svg'),
}

type Draft = Pick<Article, 'title' | 'preview_text' | 'content' | 'category'> &
  Partial<Article> & { hoursAgo: number; pictures?: (keyof typeof files)[]; film?: keyof typeof files }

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
]

/** What there is to read, with its pictures and the film. */
export function plantArticles(state: State) {
  const keep = (name: keyof typeof files) => keepFile(state, files[name])

  for (const [index, { hoursAgo, pictures = [], film, ...draft }] of drafts.entries()) {
    const [images, films] = [pictures.map(keep), film ? [keep(film)] : []]
    const published = new Date(Date.now() - hoursAgo * 60 * 60 * 1000).toISOString()
    state.articles.set(String(index + 1), {
      id: index + 1,
      status: 'published',
      image_url: images[0] ?? null,
      image_urls: images,
      video_url: films[0] ?? null,
      video_urls: films,
      video_thumbnail: null,
      published_at: draft.status === 'draft' ? null : published,
      views_count: 0,
      ...draft,
    })
  }
}
