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

const STREET =
  /^(улица|улице|ул|проспект|пр|пр-т|переулок|пер|площадь|пл|шоссе|ш|бульвар|б-р|набережная|наб|проезд|тупик|аллея|тракт|street|st)$/

/** With at most three letters after it, a beginning is still the same word: вокзалу, but not Вокзальная. */
const isWordFor = (beginning: RegExp, word: string) =>
  new RegExp(`^(${beginning.source})\\p{L}{0,3}$`, 'u').test(word)

/** "Вокзал" means the one in the person's own town; a street that is named after one is searched as it stands. */
export function resolveSearchIntent(typed: string, town: string): string {
  const words = typed.toLowerCase().match(/[\p{L}-]+/gu) ?? []
  const kind = KINDS.find(([beginning]) => words.some(word => isWordFor(beginning, word)))
  return kind && town && !words.some(word => STREET.test(word)) ? `${town} ${kind[1]}` : typed
}
