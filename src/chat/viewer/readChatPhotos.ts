import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { accepted } from '@/server/api/replies'

const text = v.nullish(v.string(), '')

const Gallery = defineContract(
  'CHAT_GALLERY_CONTRACT_INVALID',
  object({
    data: v.array(
      v.pipe(
        object({ image_url: text, url: text, thumbnail_url: text, file_name: text }),
        v.check(({ image_url, url }) => Boolean(image_url || url)),
        v.transform(({ image_url, url, thumbnail_url, file_name }) => {
          const full = image_url || url
          return { full, small: thumbnail_url || full, name: file_name }
        }),
      ),
    ),
  }),
)

/** The photos of a chat. One without an address makes the whole reply worthless: the others may be wrong, too. */
export const readChatPhotos = (reply: unknown) => Gallery.read(accepted(reply)).data
