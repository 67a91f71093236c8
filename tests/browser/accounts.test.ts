/*
 * Takes accounts through their life in a browser: registration, confirmed address, sign-in, new
 * password, sign-out and deletion. The test service stands behind the pages. Its faults hold, cut
 * or replace single replies, and its state and request counts show what really reached it. With
 * run, the service does the work although the reply is held or lost, which is how the tests tell a
 * lost answer from a lost request. Errors that a test provokes are named in allowErrors
 * beforehand. Where the page must not load anew, the tests move on by __appRouter instead of goto.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { keptOnDevice } from './keptOnDevice'
import type { TestService } from './service'

/**
 * Without exact, Playwright also takes a button whose name merely contains the text, in either
 * case of letters.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
/** Not one of the page that is just going. */
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true }).filter({ visible: true })

/**
 * Fills in both the password and the phrase, then returns once the button is clicked. What comes
 * of it is for the caller to await.
 */
const confirmDeletion = async (page: Page, password = 'Kivrel2026') => {
  await field(page, 'Текущий пароль').fill(password)
  await field(page, 'Фраза подтверждения: УДАЛИТЬ').fill('УДАЛИТЬ')
  await press(page, 'Удалить аккаунт и данные')
}

/**
 * The keys are the labels of the form, which is what fill() looks the fields up by.
 */
const known = { 'Email или телефон': 'anna@kivrel.example', Пароль: 'Kivrel2026' }
/**
 * The order is that of the fields on the form: the test of the phone keyboard walks through these
 * entries with Enter.
 */
const newcomer = {
  'Ваше имя': 'Вера',
  Телефон: '89005551234',
  Email: 'vera@kivrel.example',
  Пароль: 'дорога2026',
}
/**
 * One field after the other, in the order in which the entries are written.
 */
async function fill(page: Page, texts: Record<string, string>) {
  for (const [name, text] of Object.entries(texts)) await field(page, name).fill(text)
}
/**
 * A change replaces the newcomer's text under the same label. The switch accepts the terms and is
 * clicked, not set, so a second call on the same form would turn it off again.
 */
async function fillRegistration(page: Page, change = {}) {
  await fill(page, { ...newcomer, ...change })
  await page.getByRole('switch').click()
}

/** The letters that the service has sent, the newest last. */
const newestLetter = async (service: TestService) => (await service.state()).mails.at(-1)!

test('somebody comes, confirms their address, gets back in with a new password, and goes for good', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/401/) // what the dashboard may still ask while somebody signs out
  await page.goto('/login?redirect=/friends')
  // A mark on the window is lost when the document loads anew. The last line of the test looks for
  // it, so nothing in between may use goto or reload.
  await page.evaluate('window.isSamePage = true')
  await page.getByRole('link', { name: 'Создать аккаунт' }).click()
  await field(page, 'Ваше имя').fill(' Вера Лаптева ')
  await field(page, 'Телефон').fill('8 (900) 555-12-34')
  await field(page, 'Email').fill('vera@kivrel.example')
  await field(page, 'Пароль').fill('дорога2026')
  // Reading the terms costs nothing of what has been typed, but the password.
  await page.getByRole('link', { name: 'Политика конфиденциальности' }).click()
  await expect(page.getByRole('heading', { name: 'Политика конфиденциальности' })).toBeVisible()
  await press(page, 'Назад')
  await expect(field(page, 'Email')).toHaveValue('vera@kivrel.example')
  // Only the password has to be typed again; the address was still there after the way back.
  await field(page, 'Пароль').fill('дорога2026')
  await page.getByRole('switch').click()
  await press(page, 'Создать аккаунт')
  // The redirect was given to the sign-in page and has survived the change to the registration.
  await expect(page).toHaveURL('/friends')
  await expect(page.getByText('Мы отправили письмо')).toBeVisible()

  // The message on the page has just said that the letter is sent, so the newest one is the right
  // one.
  const { token } = await newestLetter(service)
  await page.evaluate(`__appRouter.push('/email-verified?token=${token}')`)
  await expect(page.getByRole('heading', { name: 'Email подтверждён' })).toBeVisible()
  // The token is gone from the address once it has been used.
  await expect(page).toHaveURL('/email-verified?status=success')
  await page.getByRole('link', { name: 'На главную' }).click()

  await press(page, 'Аккаунт')
  await press(page, 'Выйти')
  await expect(page).toHaveURL('/login')
  await page.evaluate("__appRouter.push('/leaderboard')")
  // Somebody signed out is sent to sign in, and the page they wanted is kept for the whole way
  // through the new password.
  await expect(page).toHaveURL('/login?redirect=/leaderboard')
  await expect(page.getByText('Войдите, чтобы продолжить')).toBeVisible()
  await field(page, 'Email или телефон').fill('vera@kivrel.example')
  await page.getByRole('link', { name: 'Забыли пароль?' }).click()
  await expect(field(page, 'Email')).toHaveValue('vera@kivrel.example')
  await press(page, 'Получить код')
  await expect(page).toHaveURL('/reset-password?redirect=/leaderboard')
  await expect(field(page, 'Email')).toHaveValue('vera@kivrel.example')
  // The space at the end is on purpose: a code copied from a letter with a blank after it has to
  // work too.
  await field(page, 'Код из письма').fill(`${(await newestLetter(service)).token} `)
  await field(page, 'Новый пароль').fill('шоссе2027')
  await field(page, 'Пароль ещё раз').fill('шоссе2027')
  await press(page, 'Сменить пароль')
  await expect(page.getByText('Пароль изменён')).toBeVisible()

  // The number was registered as 8 (900) 555-12-34. Both ways of writing it have to lead to the
  // same account.
  await field(page, 'Email или телефон').fill('+7 900 555-12-34')
  await field(page, 'Пароль').fill('шоссе2027')
  await press(page, 'Войти')
  await expect(page).toHaveURL('/leaderboard')

  await page.evaluate("__appRouter.push('/delete-account')")
  await confirmDeletion(page, 'шоссе2027')
  await expect(page.getByRole('heading', { name: 'Аккаунт удалён' })).toBeVisible()
  // Looks at the names of the keys, not at their values. It is polled because the clearing may
  // still go on when the heading appears.
  const left = 'Object.keys(localStorage).filter(key => /token|user|deletion/i.test(key))'
  await expect.poll(() => page.evaluate(left)).toEqual([])
  expect(await page.evaluate('window.isSamePage')).toBe(true)
})

test('whoever registers is led to each mistake, reads it in their language, and nothing is sent', async ({
  page,
  service,
}) => {
  await page.goto('/register')
  // The form starts out right in every field, so that each round below has a single mistake to be
  // led to.
  await fillRegistration(page)
  // A lone blank counts as no name, and the password has 6 letters where 8 are needed.
  for (const [name, wrong, mistake] of [
    ['Ваше имя', ' ', 'Укажите ваше имя'],
    ['Телефон', '+1 202 555', 'Некорректный формат телефона'],
    ['Пароль', 'пароль', 'Пароль должен быть не менее 8 символов'],
  ] as const) {
    await field(page, name).fill(wrong)
    await press(page, 'Создать аккаунт')
    await expect(field(page, name)).toBeFocused()
    await expect(page.getByText(mistake)).toBeVisible()
    // Putting the right text back removes the message and leaves the next round with only its own
    // mistake.
    await field(page, name).fill(newcomer[name])
    await expect(page.getByText(mistake)).toBeHidden()
  }
  await field(page, 'Пароль').fill('пароль')
  await press(page, 'Создать аккаунт')
  // Switched while the mistake is still shown: the message already on the page has to change its
  // language, without another press.
  await press(page, 'EN: switch to English')
  await expect(page.getByText('at least 8 characters')).toBeVisible()
  // The form was sent off four times by then, and not once did a request leave the page.
  expect(await service.countReceived({ path: '/api/v1/auth/register' })).toBe(0)
})

test('a sign-in that is refused, unanswered or slow keeps what was typed', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/Failed to load resource|API request failed/)
  await page.goto('/login')
  await fill(page, { ...known, Пароль: 'wrong' })
  await press(page, 'Войти')
  await expect(page.getByRole('alert')).toHaveText('Неверный email, номер телефона или пароль')

  // Only the password is typed again. The sign-in further down succeeds only if the address has
  // outlived the refusal.
  await field(page, 'Пароль').fill('Kivrel2026')
  const login = { method: 'POST', path: '/api/v1/auth/login' } as const
  // The reply waits until arrive() is called, which leaves time to look at the form while it is
  // busy.
  const arrive = await service.fault({ ...login, hold: true })
  await press(page, 'Войти')
  await expect(page.getByRole('button', { name: 'Входим…' })).toBeVisible()
  // The refusal of the first try must not stand beside the second one while that is under way.
  await expect(page.getByRole('alert')).toBeHidden()
  await arrive()
  await expect(page).toHaveURL('/dashboard')
})

test('each form says so when nobody can make sense of the reply', async ({ page, service, allowErrors }) => {
  allowErrors(/Ошибка (входа|регистрации)|password could not be renewed/)
  await page.goto('/legal')
  // The second entry is a function, as the fields can only be filled once the loop has opened
  // their page.
  for (const [path, fillForm, button, answer] of [
    ['login', () => fill(page, known), 'Войти', 'Не удалось войти'],
    ['register', () => fillRegistration(page), 'Создать аккаунт', 'Не удалось создать аккаунт'],
    [
      'forgot-password',
      () => fill(page, { Email: newcomer.Email }),
      'Получить код',
      'Не удалось отправить код',
    ],
  ] as const) {
    // The status says success, but the data is empty, so the form finds nothing it could go on
    // with.
    await service.fault({ method: 'POST', path: `/api/v1/auth/${path}`, status: 200, body: { data: {} } })
    await page.evaluate(`__appRouter.push('/${path}')`)
    // The form before this one has fields and buttons too, so filling waits until the address has
    // changed.
    await expect(page).toHaveURL(`/${path}`)
    await fillForm()
    await press(page, button)
    await expect(page.getByRole('alert').filter({ hasText: answer })).toBeVisible()
  }
})

/** On a busy machine the device database may still be opening when the clock leaps. */
const openingCutShort = /IndexedDB open timed out/

test('a sign-in that takes too long can be given up, and then signs nobody in', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(openingCutShort)
  // Has to come before the page opens, so that the page's own timers run on this clock.
  await page.clock.install()
  await page.goto('/login')
  await fill(page, known)
  const login = { method: 'POST', path: '/api/v1/auth/login' } as const
  // The service really signs anna in, and only its answer is kept back. What is tested is that the
  // page ignores a success that comes too late.
  const arrive = await service.fault({ ...login, run: true, hold: true })
  await press(page, 'Войти')
  // The request must have reached the service before the clock leaps; otherwise there would be no
  // late reply to speak of.
  await expect.poll(() => service.countReceived(login)).toBe(1)
  await expect(page.getByRole('button', { name: 'Отмена' })).toBeHidden()
  // The button to give up is not there at first. Ten seconds on, it is, without the test having to
  // wait that long.
  await page.clock.fastForward(10_000)
  await press(page, 'Отмена')
  await expect(page.getByRole('button', { name: 'Войти' })).toBeFocused()
  await arrive()
  // Whatever the late reply does, it does before this one.
  await page.evaluate(() => fetch('/api/v1/health'))
  // The late reply was a valid sign-in, yet no token may be stored after it was given up.
  expect(await page.evaluate(() => localStorage.getItem('token'))).toBeNull()
  await press(page, 'Войти')
  await expect(page).toHaveURL('/dashboard')
})

test('whoever gives up a registration hears that the account may be there', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(openingCutShort)
  await page.clock.install()
  await page.goto('/register')
  await fillRegistration(page)
  // The account is made on the server while the page hears nothing, so the page can't promise that
  // there is none.
  await service.fault({ method: 'POST', path: '/api/v1/auth/register', run: true, hold: true })
  await press(page, 'Создать аккаунт')
  await expect(page.getByRole('button', { name: 'Создаём…' })).toBeVisible()
  await page.clock.fastForward(10_000)
  await press(page, 'Отмена')
  await expect(page.getByRole('alert')).toHaveText('Возможно, аккаунт уже создан. Попробуйте войти')
})

test('whoever presses again after a lost reply has one account, and is signed in', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|409|API request failed|Ошибка регистрации/)
  await page.goto('/register')
  await fillRegistration(page)
  // The account is made, then the line is cut. To the page this looks the same as a request that
  // never arrived.
  await service.fault({ method: 'POST', path: '/api/v1/auth/register', run: true, cut: true })
  await press(page, 'Создать аккаунт')
  await expect(page.getByRole('alert')).toContainText('Нет связи с сервером')
  // The number is changed between the tries. The second one meets the account of the first, which
  // is why a 409 is allowed, and still has to end signed in with this number.
  await field(page, 'Телефон').fill('+7 900 555-43-21')
  await press(page, 'Создать аккаунт')
  await expect(page).toHaveURL('/dashboard')
  expect((await service.state()).users.at(-1)).toMatchObject({ phone: '+79005554321' })
})

test('whoever registers on a full phone is signed in, and what others have left there goes once it has room', async ({
  context,
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/IndexedDB/)
  await service.reset('demo')
  // Pages of one context share their storage, so what anna's page keeps is still there for the
  // pages opened later.
  const before = await context.newPage()
  await signIn(before, 'anna')
  await before.goto('/my-chats')
  await expect.poll(() => keptOnDevice(before)).toContain('Мельников')
  // Clears the sign-in but not IndexedDB, so that her chats stay behind on the device with nobody
  // signed in.
  await before.evaluate('localStorage.clear()')
  await before.close()

  // Runs before the scripts of this page alone. From then on each attempt to open the device
  // database throws at once.
  await page.addInitScript(() => {
    IDBFactory.prototype.open = () => {
      throw new DOMException('Internal error opening backing store', 'UnknownError')
    }
  })
  await page.goto('/register')
  await fillRegistration(page)
  await press(page, 'Создать аккаунт')
  await expect(page).toHaveURL('/dashboard')

  // This page did not get the script above, so its database opens, and the leftovers have to go by
  // themselves soon after the start.
  const withRoom = await context.newPage()
  await withRoom.goto('/dashboard')
  await expect.poll(() => keptOnDevice(withRoom)).not.toContain('Мельников')
})

test('whoever is signed in already gets where the registration would have led', async ({ page, signIn }) => {
  await signIn(page, 'anna')
  await page.goto('/register?redirect=/leaderboard')
  await expect(page).toHaveURL('/leaderboard')
})

test('whoever signs out without a network leaves nothing in sight', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED|Failed to fetch|API request failed|WebSocket|did not confirm/)
  await service.reset('demo')
  const page = await openAs('anna', '/my-requests')
  const own = page.getByText('Прокол колеса')
  await expect(own).toBeVisible()
  await press(page, 'Аккаунт')
  // Cut off only now, as the page and its account menu have to be loaded first.
  await page.context().setOffline(true)
  await press(page, 'Выйти')
  await expect(own).toBeHidden()
  await expect(page.getByRole('heading', { name: 'Вы вышли из аккаунта' })).toBeFocused()
  // The page can forget the session by itself, but without a network the server can't confirm that
  // it has ended, and people have to be told.
  const warning = page.getByText('серверное завершение прежней сессии не подтверждено')
  await expect(warning).toBeVisible()
  await page.context().setOffline(false)
  await page.evaluate("__appRouter.push('/login')")
  await expect(page).toHaveURL('/login')
  // Neither the returning network nor another page may take the warning away.
  await expect(warning).toBeVisible()
})

test('nothing stays in sight either when parts of the page had yet to come', async ({
  page,
  signIn,
  allowErrors,
}) => {
  allowErrors(/ERR_|Failed to fetch|API request failed|WebSocket|did not confirm/)
  // A handler that does nothing leaves the request open for good: the script neither arrives nor
  // fails. It has to be set before the page asks for it.
  await page.route('**/assets/AppCompanions-*.js', () => {})
  await signIn(page, 'anna')
  await page.goto('/my-chats')
  await press(page, 'Аккаунт')
  await page.context().setOffline(true)
  await press(page, 'Выйти')
  await expect(page.getByRole('heading', { name: 'Вы вышли из аккаунта' })).toBeVisible()
})

test('whoever looks at their password goes on typing where they were', async ({ page }) => {
  await page.goto('/login')
  const password = field(page, 'Пароль')
  await password.fill('Kivrel2026')
  // Two steps to the left put the cursor between Kivrel20 and 26. The letters typed after showing
  // and after hiding both have to land there, which gives Kivrel20ab26.
  await page.keyboard.press('ArrowLeft')
  await page.keyboard.press('ArrowLeft')
  await press(page, 'Показать пароль')
  await page.keyboard.type('a')
  await press(page, 'Скрыть пароль')
  await page.keyboard.type('b')
  await expect(password).toHaveValue('Kivrel20ab26')
})

test('the keyboard of a phone leads through the form and hides no answer', async ({ page }) => {
  // About what the keyboard leaves of the screen of a phone.
  await page.setViewportSize({ width: 390, height: 430 })
  await page.goto('/register')
  await field(page, 'Ваше имя').focus()
  for (const [name, text] of Object.entries(newcomer)) {
    await expect(field(page, name)).toBeFocused()
    await page.keyboard.insertText(text)
    // Enter leads to the next field, and in the last one it sends the form. Nobody has touched the
    // switch, so the answer is about the terms.
    await page.keyboard.press('Enter')
  }
  await expect(page.getByRole('alert')).toHaveText('Примите условия оферты и политику конфиденциальности')
  await expect(page.getByRole('alert')).toBeInViewport({ ratio: 1 })
})

test('a new account stays one when the page after it does not load', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/Failed to (load resource|fetch)/)
  await page.goto('/register?redirect=/delete-account')
  await fillRegistration(page)
  // Set after the form has opened, so that only what comes after the registration fails: the start
  // page and the script of the page it leads to.
  const noLine = ['/', '/assets/DeleteAccountView*'].map(path =>
    service.fault({ path, cut: true, times: 99 }),
  )
  // Each fault gives back a function that ends it; they are called together once the message has
  // been seen.
  const mendLine = await Promise.all(noLine)
  await press(page, 'Создать аккаунт')
  await expect(page.getByRole('alert').getByText('Нет связи с сервером')).toBeVisible()
  await Promise.all(mendLine.map(mend => mend()))
  // The page may try once more by itself, and go on before anybody can press.
  await Promise.race([press(page, 'Создать аккаунт'), page.waitForURL('/delete-account')])
  await expect(page).toHaveURL('/delete-account')
  // However often the page or the person tried again, the registration itself went out only once.
  expect(await service.countReceived({ path: '/api/v1/auth/register' })).toBe(1)
})

test('whoever signs in while a new build replaces the scripts gets where they were going', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/404/)
  await page.goto('/login?redirect=/leaderboard')
  // The script is missing for the first two requests and there for the next, so the app has to ask
  // again instead of giving up.
  await service.fault({ path: '/assets/LeaderboardView-*.js', status: 404, times: 2 })
  await fill(page, known)
  await press(page, 'Войти')
  await expect(page).toHaveURL('/leaderboard')
})

test('a deletion whose answer is lost is finished, and one that is refused harms nothing', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/Failed to load resource|API request failed/)
  await signIn(page, 'anna')
  await page.goto('/delete-account')
  // Reads the key as a property, which is undefined when nothing is stored, where getItem would
  // give null.
  const marker = () => page.evaluate("localStorage['kivrel_account_deletion_cleanup_v1']")
  await confirmDeletion(page, 'wrong')
  await expect(page.getByRole('alert')).toHaveText('Неверный текущий пароль')
  expect(await marker()).toBeUndefined()

  const account = { method: 'DELETE', path: '/api/v1/auth/account' } as const
  // A 401 is about the session, unlike the wrong password before it, and is worded differently.
  // Neither may leave a marker that a deletion is under way.
  await service.fault({ ...account, status: 401 })
  await confirmDeletion(page)
  await expect(page.getByRole('alert')).toContainText('Сессия истекла')
  expect(await marker()).toBeUndefined()

  // The same refusal told by a code in the body instead of the status.
  await service.fault({ ...account, body: { success: false, code: 'ACCOUNT_DELETION_REAUTH_FAILED' } })
  await confirmDeletion(page)
  await expect(page.getByRole('alert')).toHaveText('Неверный текущий пароль')
  expect(await marker()).toBeUndefined()

  // Cut without run: the account is still there, so the page reports the lost line and the marker
  // has to go again.
  await service.fault({ ...account, cut: true })
  await confirmDeletion(page)
  await expect(page.getByRole('alert')).toContainText('Нет связи с сервером')
  await expect.poll(marker).toBeUndefined()

  // Cut with run: the account is gone although the answer never came. The page has to find that
  // out and finish.
  await service.fault({ ...account, run: true, cut: true })
  await confirmDeletion(page)
  await expect(page.getByRole('heading', { name: 'Аккаунт удалён' })).toBeVisible()
  await expect.poll(marker).toBeUndefined()
})

test('a deletion asked for before the start is over waits for it', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/401/) // of whatever the start was still asking for when the account went
  await signIn(page, 'anna')
  // Keeps the start of the app waiting for who is signed in, while the form can already be filled
  // and sent.
  const arrive = await service.fault({ method: 'GET', path: '/api/v1/auth/me', hold: true })
  await page.goto('/delete-account')
  await confirmDeletion(page)
  await expect(page.getByRole('button', { name: 'Удаляем…' })).toBeVisible()
  await arrive()
  await expect(page.getByRole('heading', { name: 'Аккаунт удалён' })).toBeVisible()
})

test('whoever wants to delete their account hears that their sign-in has ended', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/Failed to load resource|WebSocket/)
  await signIn(page, 'anna')
  // Waited for from before the page opens, or the answer could be missed.
  const started = page.waitForResponse('**/auth/me')
  await page.goto('/delete-account')
  await started
  // Set only after the start had its answer: the page believes in a sign-in that every later
  // request about it refuses.
  await service.fault({ path: '/api/v1/auth/*', status: 401, times: 0 })
  await confirmDeletion(page)
  await expect(page.getByRole('alert')).toContainText('Войдите снова перед удалением аккаунта')
  await expect(page.getByRole('link', { name: 'Войти, чтобы удалить аккаунт' })).toBeVisible()
})

test('a letter confirms a new address also where the sign-in has ended', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/Failed to load resource|API request failed/)
  const { accessToken } = await service.session('anna')
  // Asked for directly at the service, as only the way from the letter onwards is of interest
  // here.
  await page.request.post('/api/v1/auth/email-change/request', {
    headers: { Authorization: `Bearer ${accessToken}` },
    data: { newEmail: 'anna@new.example', currentPassword: 'Kivrel2026' },
  })
  const { token } = await newestLetter(service)
  await signIn(page, 'anna')
  // The page still holds the sign-in it was given a line above, but the service no longer accepts
  // it.
  await service.tokens('end', 'anna')
  // The change is carried out and answered half a second late, so other requests of the page can
  // be refused in the meantime.
  await service.fault({ method: 'POST', path: '/api/v1/auth/verify-email-change', run: true, delayMs: 500 })
  await page.goto(`/email-verified?kind=email-change&token=${token}`)
  await expect(page.getByText('Адрес для входа изменился: войдите снова.')).toBeVisible()
})

test('a link to the communities leads right to them', async ({ page }) => {
  await page.goto('/legal?section=about#about-communities')
  const heading = page.getByRole('heading', { name: 'Сообщества Kivrel' })
  // Measured from the top of the window, and polled because the page may still be scrolling.
  await expect.poll(async () => (await heading.boundingBox())?.y).toBeLessThan(300)
})
