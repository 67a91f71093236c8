import sharp, { type Sharp } from 'sharp'
import { expect, test } from '../fixtures'
import { attach, chatOf } from './chatSteps'

test('a photo tells nobody where it was taken, and a long screenshot can be read', async ({
  page,
  service,
  signIn,
}) => {
  await service.reset('demo')
  await signIn(page, 'anna')
  await page.goto(`/direct-chat/${await chatOf(service, 'anna', 'igor')}`)
  async function send(picture: Sharp) {
    const before = (await service.state()).messages.length
    // Whoever has written first often presses before the photo has been made smaller.
    await page.getByRole('textbox', { name: 'Сообщение' }).fill('Вот она')
    await attach(page, 'Галерея', { name: 'a.jpg', mimeType: 'image/jpeg', buffer: await picture.toBuffer() })
    await page.getByRole('button', { name: 'Отправить сообщение' }).click()
    await expect.poll(async () => (await service.state()).messages.length).toBe(before + 1)
    const { image_url } = (await service.state()).messages.at(-1)!
    return sharp(await (await page.request.get(String(image_url))).body()).metadata()
  }
  const picture = (width: number, height: number) =>
    sharp({ create: { width, height, channels: 3, background: '#b45309' } }).jpeg()

  // One that is small enough as it is.
  const place = { GPSLatitudeRef: 'N', GPSLatitude: '54/1 42/1 37/1' }
  const photo = await send(picture(400, 300).withExif({ IFD3: place }).withMetadata({ orientation: 6 }))
  expect(photo).toMatchObject({ width: 300, height: 400 })
  expect(photo.exif).toBeUndefined()
  // An iPhone writes into a screenshot only that it is one.
  const screenshot = picture(1170, 2532).withExif({ IFD2: { UserComment: 'Screenshot' } })
  expect(await send(screenshot)).toMatchObject({ width: 1170, height: 2532 })

  // From an iPhone, and given another name.
  const unseen = { name: 'b.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('\0\0\0\x18ftypheic') }
  await attach(page, 'Галерея', unseen)
  await expect(page.getByText('Поддерживаются JPEG')).toBeVisible()

  const noise = { type: 'gaussian', mean: 128, sigma: 9 } as const
  const words = sharp({
    create: { width: 1080, height: 9000, channels: 3, background: 'white', noise },
  }).jpeg()
  expect((await send(words)).width).toBeGreaterThan(500)
})
