/** Two pixels side by side, taken with the camera on its side: upright, one stands above the other. */
const LYING =
  '/9j/4QAiRXhpZgAATU0AKgAAAAgAAQESAAMAAAABAAYAAAAAAAD/2wBDAAEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQH/wAALCAABAAIBAREA/8QAFAABAAAAAAAAAAAAAAAAAAAAAP/EABQQAQAAAAAAAAAAAAAAAAAAAAD/2gAIAQEAAD8AP//Z'

/** None in Safari 15, which leaves a bitmap lying as the camera was held. */
async function bitmapOf(file: Blob) {
  const bytes = Uint8Array.from(atob(LYING), letter => letter.charCodeAt(0))
  const { width, height } = await createImageBitmap(new Blob([bytes], { type: 'image/jpeg' }))
  return width < height ? createImageBitmap(file) : null
}

/** A photo, upright, to be drawn and then released. An element shows more kinds, but takes twice the memory and time. */
export async function decodePhoto(file: Blob) {
  const bitmap = await bitmapOf(file).catch(() => null)
  if (bitmap) return { picture: bitmap, release: () => bitmap.close() }
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  const release = () => URL.revokeObjectURL(picture.src)
  await picture.decode().catch(error => {
    release()
    throw error
  })
  return { picture, release }
}
