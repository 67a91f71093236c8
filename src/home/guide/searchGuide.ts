import { searchable } from '@/lib/searchable'
import { getGuideFeatures } from './guideFeatures'
import { getGuideSections } from './guideSections'

interface Found {
  /** The chapter, as the address names it. */
  chapter: string
  title: string
  text: string
}

const wordsOf = (text: string) => searchable(text).match(/[\p{L}\p{N}]+/gu) ?? []

/** The end of a word changes with its place in the sentence. */
const stemOf = (word: string) => word.slice(0, Math.max(3, word.length - (word.length > 5 ? 2 : 1)))

/** What the guide says about all these words. Whatever is called so comes first. */
export function searchGuide(query: string): Found[] {
  const stems = wordsOf(query).map(stemOf)
  if (!stems.length) return []
  const isAbout = (text: string) => {
    const words = wordsOf(text)
    return stems.every(stem => words.some(word => word.startsWith(stem)))
  }

  const sections = getGuideSections().flatMap(({ id, title, intro = '', points, aside, examples }) => [
    { chapter: id, title, texts: [intro, ...(examples?.names ?? [])] },
    ...[...points, ...(aside ? [aside] : [])].map(({ title, text }) => ({
      chapter: id,
      title,
      texts: [text],
    })),
  ])
  const features = getGuideFeatures().map(({ id, title, subtitle, location, howTo, tip }) => ({
    chapter: `features/${id}`,
    title,
    texts: [subtitle, howTo, location, tip],
  }))

  const found = [...sections, ...features].filter(({ title, texts }) => isAbout([title, ...texts].join(' ')))
  return [
    ...found.filter(({ title }) => isAbout(title)),
    ...found.filter(({ title }) => !isAbout(title)),
  ].map(({ chapter, title, texts }) => ({ chapter, title, text: texts.find(isAbout) ?? texts[0]! }))
}
