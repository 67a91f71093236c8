const SIDE = 256

/** The middle of a photo as a small square PNG, in a data URL. */
export async function squarePicture(file: Blob): Promise<string> {
  const photo = await createImageBitmap(file)
  const side = Math.min(photo.width, photo.height)
  const canvas = Object.assign(document.createElement('canvas'), { width: SIDE, height: SIDE })
  canvas
    .getContext('2d')!
    .drawImage(photo, (photo.width - side) / 2, (photo.height - side) / 2, side, side, 0, 0, SIDE, SIDE)
  photo.close()
  return canvas.toDataURL('image/png')
}
