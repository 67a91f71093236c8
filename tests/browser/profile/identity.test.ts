import type { Page } from '@playwright/test'
import sharp from 'sharp'
import { fillSignIn } from '../fillSignIn'
import { expect, test } from '../fixtures'
import { take } from '../requestSteps'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true })

test('a new phone number is confirmed through Telegram, also when the reply to it is lost', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/Failed to load resource|API request failed/)
  await signIn(page, 'anna')
  await page.goto('/profile')
  await press(page, 'Редактировать профиль')
  // As an address book hands it over, with marks that nobody sees.
  await field(page, 'Телефон').fill('\u202a8 (900) 555-12-34\u202c')
  await service.fault({ method: 'PATCH', path: '/api/v1/auth/profile', run: true, cut: true })
  await press(page, 'Сохранить')
  await expect(page.getByText('Номер изменён')).toBeVisible()

  // They are led from the end of the page to what there is to do now.
  const confirm = page.getByRole('button', { name: 'Подтвердить через Telegram' })
  await expect(confirm).toBeInViewport()
  const messenger = page.waitForEvent('popup')
  await confirm.click()
  // Without the messenger on this device its page on the web follows.
  await expect.poll(async () => (await messenger).url()).toMatch(/chrome-error|telegram\.invalid/)
  await expect(page.getByRole('link', { name: 'Открыть @KivrelBot' })).toHaveAttribute(
    'href',
    /^https:\/\/telegram\.invalid\/KivrelBot\?start=/,
  )
  await expect(page.getByText('Телефон подтверждён', { exact: true })).toBeVisible()
  await expect(confirm).toBeHidden()
  expect(await service.user('anna')).toMatchObject({ phone: '+79005551234', phone_verified: true })
})

test('a new e-mail address counts once its link has been opened', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/Failed to load resource|API request failed/)
  await signIn(page, 'anna')
  await page.goto('/profile')
  await press(page, 'Изменить email')
  await field(page, 'Новый email').fill(' Sokolova@Kivrel.example ')
  await field(page, 'Текущий пароль').fill('wrong')
  await press(page, 'Отправить ссылку')
  await expect(page.getByText('Текущий пароль указан неверно')).toBeVisible()
  await expect(field(page, 'Текущий пароль')).toBeFocused()
  await field(page, 'Текущий пароль').fill('Kivrel2026')
  // The letter goes out, only the reply is lost.
  await service.fault({ method: 'POST', path: '/api/v1/auth/email-change/request', run: true, cut: true })
  await press(page, 'Отправить ссылку')
  await expect(page.getByText('Ожидает подтверждения: sokolova@kivrel.example')).toBeVisible()

  await page.goto('/support?ticket=new')
  await field(page, 'Что случилось').fill('Письма идут час')
  const { token } = (await service.state()).mails.at(-1)!
  await page.goto(`/email-verified?kind=email-change&token=${token}`)
  await page.getByRole('link', { name: 'Войти' }).click()
  await fillSignIn(page, 'anna')
  await field(page, 'Email или телефон').fill('sokolova@kivrel.example')
  await press(page, 'Войти')
  await expect(page).toHaveURL('/dashboard')
  await page.goto('/profile')
  await expect(page.getByText('sokolova@kivrel.example')).toBeVisible()
  await expect(page.getByText('Ожидает подтверждения:')).toBeHidden()
  // Nobody has asked to leave.
  await page.goto('/support?ticket=new')
  await expect(field(page, 'Что случилось')).toHaveValue('Письма идут час')
})

test('a letter opened where somebody else is signed in leaves them signed in', async ({
  service,
  openAs,
}) => {
  const change = { newEmail: 'sokolova@kivrel.example', currentPassword: 'Kivrel2026' }
  await take(service, 'anna', '/auth/email-change/request', change)
  const { token } = (await service.state()).mails.at(-1)!
  const igor = await openAs('igor', `/email-verified?kind=email-change&token=${token}`)
  await expect(igor.getByText('Email подтверждён')).toBeVisible()
  await igor.getByRole('link', { name: 'На главную' }).click()
  await expect(igor).toHaveURL('/dashboard')
})

test('a new password is sent once, and whoever gets no reply knows that it may hold already', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/Failed to load resource|API request failed/)
  await signIn(page, 'anna')
  await page.goto('/profile')
  await press(page, 'Сменить пароль')
  const dialog = page.getByRole('dialog', { name: 'Сменить пароль' })
  async function change(current: string, next: string) {
    await field(page, 'Текущий пароль').fill(current)
    await field(page, 'Новый пароль').fill(next)
    await field(page, 'Подтвердите новый пароль').fill(next)
    await press(page, 'Изменить пароль')
  }
  await change('Kivrel2026', 'дорога')
  await expect(dialog.getByText('Пароль должен быть не менее 8 символов')).toBeVisible()

  const changing = { method: 'POST', path: '/api/v1/auth/change-password' } as const
  const reconnect = await service.fault({ ...changing, run: true, cut: true, times: 0 })
  await change('Kivrel2026', 'дорога2027')
  await expect(dialog.getByRole('alert')).toContainText('если старый пароль не подойдёт, уже действует новый')
  expect(await service.countReceived(changing)).toBe(1)
  await reconnect()
  await press(page, 'Изменить пароль')
  await expect(dialog.getByText('Текущий пароль указан неверно')).toBeVisible()
  // A reply without a yes has changed nothing.
  await service.fault({ ...changing, status: 200, body: {} })
  await change('дорога2027', 'дорога2028')
  await expect(dialog.getByText('Ошибка смены пароля')).toBeVisible()
  await press(page, 'Изменить пароль')
  await expect(page.getByText('Пароль изменён')).toBeVisible()
  await expect(dialog).toBeHidden()
})

test('a photo shows at once, is sent small, gives way to the saved one after a failure, and goes as easily', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/Failed to load resource|API request failed|photo could not be changed/)
  await signIn(page, 'anna')
  await page.goto('/profile')
  const camera = page.getByRole('button', { name: 'Изменить аватар' })
  const picture = page.locator('.identity-photo img')
  const large = sharp({ create: { width: 4000, height: 500, channels: 3, background: '#b45309' } })
  const photo = await large.png({ compressionLevel: 0 }).toBuffer()
  async function choose(item?: string, buffer = photo) {
    const chooser = page.waitForEvent('filechooser')
    await camera.click()
    if (item) await page.getByRole('menuitem', { name: item }).click()
    await (await chooser).setFiles({ name: 'me.png', mimeType: 'image/png', buffer })
  }

  await choose(undefined, Buffer.alloc(5 * 1024 * 1024 + 1))
  await expect(page.getByText('Максимальный размер — 5 МБ')).toBeVisible()
  // From an iPhone, and given another name.
  await choose(undefined, Buffer.from('\0\0\0\x18ftypheic'))
  await expect(page.getByText('Этот формат не поддерживается')).toBeVisible()

  const arrive = await service.fault({ method: 'POST', path: '/api/v1/upload/avatar', hold: true })
  await choose()
  await expect(picture).toHaveAttribute('src', /^blob:/)
  await arrive()
  await expect(picture).toHaveAttribute('src', /\/media\//)
  await expect(picture).toHaveJSProperty('naturalWidth', 2048)
  const saved = await picture.getAttribute('src')

  await service.fault({ method: 'POST', path: '/api/v1/upload/avatar', status: 500, body: {} })
  await choose('Изменить аватар')
  await expect(page.getByText('Не удалось загрузить аватар')).toBeVisible()
  await expect(picture).toHaveAttribute('src', saved!)

  // Only the reply is lost: the photo has arrived.
  await service.fault({ method: 'POST', path: '/api/v1/upload/avatar', run: true, cut: true })
  await choose('Изменить аватар')
  await expect(picture).toHaveAttribute('src', /\/media\//)
  await expect(picture).not.toHaveAttribute('src', saved!)

  await camera.click()
  await page.getByRole('menuitem', { name: 'Удалить аватар' }).click()
  await expect(picture).toBeHidden()
  await expect.poll(() => service.user('anna')).toMatchObject({ avatar_url: null })
})

test('a photo taken upside down arrives upright from a browser that pays no heed to how it was taken', async ({
  page,
  signIn,
}) => {
  await page.addInitScript(() => {
    const decode = createImageBitmap
    window.createImageBitmap = async (photo: ImageBitmapSource) => {
      const bytes = new Uint8Array(await (photo as Blob).arrayBuffer())
      // The mark of the part that tells it.
      bytes[3] = 0xef
      return decode(new Blob([bytes]))
    }
  })
  await signIn(page, 'anna')
  await page.goto('/profile')
  const noise = { type: 'gaussian', mean: 60, sigma: 30 } as const
  const photo = sharp({ create: { width: 1000, height: 500, channels: 3, background: 'black', noise } })
    .extend({ bottom: 500, background: 'white' })
    .withMetadata({ orientation: 3 })
    .jpeg({ quality: 100 })
  const chooser = page.waitForEvent('filechooser')
  await press(page, 'Изменить аватар')
  await (await chooser).setFiles({ name: 'me.jpg', mimeType: 'image/jpeg', buffer: await photo.toBuffer() })
  const picture = page.locator('.identity-photo img')
  await expect(picture).toHaveAttribute('src', /\/media\//)

  const saved = await page.request.get((await picture.getAttribute('src'))!)
  const { format, orientation } = await sharp(await saved.body()).metadata()
  expect({ format, orientation }).toEqual({ format: 'webp', orientation: undefined })
  const [top] = await sharp(await saved.body())
    .raw()
    .toBuffer()
  expect(top, 'the sky').toBeGreaterThan(200)
})
