/** What somebody may look for in their own town, by the beginnings of the words for it. The first that fits counts. */
const KINDS = [
  [/аэропорт|airport/, 'аэропорт'],
  [/автовокзал|автостан/, 'автовокзал'],
  [/вокзал|жд|станц/, 'железнодорожный вокзал'],
  [/порт/, 'порт'],
  [/больниц|госпит/, 'больница'],
  [/мфц/, 'МФЦ'],
  [/администрац|мэрия/, 'администрация'],
  [/полици/, 'полиция'],
  [/пожар/, 'пожарная часть'],
] as const

/** What may stand beside such a word. Any other names the place: "аэропорт Шереметьево" is in another town. */
const BESIDE =
  /^(на|в|к|до|рядом|со|мной|ближайш\p{L}+|nearest|ж|д|железнодорожн\p{L}+|городск\p{L}+|города|морской|часть|отделение)$/u

/** With at most three letters after it, a beginning is still the same word: вокзалу, but not Вокзальная. */
const isWordFor = (beginning: RegExp, word: string) =>
  new RegExp(`^(${beginning.source})\\p{L}{0,3}$`, 'u').test(word)

/** "Вокзал" means the one in the person's own town; a street that is named after one is searched as it stands. */
export function resolveSearchIntent(typed: string, town: string): string {
  const words = typed.toLowerCase().match(/[\p{L}\d-]+/gu) ?? []
  const findKind = (word: string) => KINDS.find(([beginning]) => isWordFor(beginning, word))
  const [kind] = words.map(findKind).filter(found => found !== undefined)
  return kind && town && words.every(word => findKind(word) || BESIDE.test(word))
    ? `${town} ${kind[1]}`
    : typed
}
