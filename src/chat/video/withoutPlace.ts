/** Each part of a film begins with its length and its name; a length that doesn't fit there follows them. */
const HEAD_BYTES = 16
/** They describe a film: its title, its camera, and where it was taken. Nobody needs them to play it. */
const DESCRIPTIONS = ['udta', 'meta', 'uuid']

/**
 * The film without the place where it was taken: that may be somebody's home. What describes it becomes free space, and
 * all else stays where it is. However large a film is, only the beginnings of its parts are read.
 */
export async function withoutPlace(film: Blob): Promise<Blob> {
  const pieces: BlobPart[] = []
  let kept = 0
  for (let start = 0, end; ; start = end) {
    const head = new DataView(await film.slice(start, start + HEAD_BYTES).arrayBuffer())
    if (head.byteLength < HEAD_BYTES) break
    const length = head.getUint32(0)
    const name = new TextDecoder().decode(head.buffer.slice(4, 8))
    // In "moov" the descriptions stand beside what players need.
    end = start + (name === 'moov' ? 8 : length === 1 ? Number(head.getBigUint64(8)) : length)
    if (end <= start || end > film.size) break
    if (!DESCRIPTIONS.includes(name) || length < HEAD_BYTES) continue
    pieces.push(film.slice(kept, start + 4), 'free', new Uint8Array(length - 8))
    kept = end
  }
  if (!kept) return film
  pieces.push(film.slice(kept))
  return film instanceof File ? new File(pieces, film.name, film) : new Blob(pieces, film)
}
