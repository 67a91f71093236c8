import sharp from 'sharp'
import { Refusal } from '../../refusal'
import type { UploadedFile } from '../../routes'
import { checkFile } from '../../uploads'

const largestSide = 2048
const limitInputPixels = 24 * 1024 ** 2

/** Leaves of a photo an upright copy for screens, without a word of where and when it was taken. */
export async function reducePhoto(file: UploadedFile) {
  checkFile(file, { megabytes: 8, accepts: () => true, types: '' })
  const photo = sharp(file.bytes, { limitInputPixels })
  try {
    const { format, pages = 1 } = await photo.metadata()
    if (!['jpeg', 'png', 'webp'].includes(format) || pages > 1 || isMovingPng(file.bytes)) throw unfit()
    const { data, info } = await photo
      .autoOrient()
      .resize(largestSide, largestSide, { fit: 'inside', withoutEnlargement: true })
      .flatten({ background: 'white' })
      .jpeg()
      .toBuffer({ resolveWithObject: true })
    Object.assign(file, { type: 'image/jpeg', bytes: data, width: info.width, height: info.height })
  } catch {
    throw unfit()
  }
}

const unfit = () =>
  new Refusal(422, 'CASE_PHOTO_INVALID', 'Подходят только обычные фото JPEG, PNG и WebP до 24 Мп')

/** Its first picture reads like any other; only this mark before it tells. */
const isMovingPng = (bytes: Buffer) => {
  const mark = bytes.indexOf('acTL')
  return mark !== -1 && mark < bytes.indexOf('IDAT')
}
