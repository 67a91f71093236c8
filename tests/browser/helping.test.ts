import { idOf } from '../../local-service/demo'
import { settled } from './connected'
import { press } from './daySteps'
import { expect, test } from './fixtures'
import { stopTime } from './letPass'
import { askForHelp, findHelper, offerHelp, take } from './requestSteps'
import type { TestService } from './service'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.713, longitude: 20.506, accuracy: 12 } })

/** Anna asks for help, and Igor has answered. */
async function offer(service: TestService) {
  const requestId = await askForHelp(service, 'anna')
  return { requestId, responseId: await offerHelp(service, 'igor', requestId) }
}

test('after a lost reply the list catches up, and the position goes on', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|API request failed/)
  const { requestId, responseId } = await findHelper(service)
  const page = await openAs('igor', `/my-responses?response=${responseId}`)

  await settled(service, '/api/v1/responses/my')
  await service.fault({
    method: 'POST',
    path: `/api/v1/help-requests/${requestId}/start-route`,
    run: true,
    cut: true,
  })
  await press(page, 'Я в пути')
  await expect(page.getByRole('button', { name: 'Я прибыл' })).toBeVisible()
  await expect(page.getByText('Нет связи с сервером. Проверьте интернет')).toBeHidden()
  await service.forgetReceived()
  await expect.poll(() => service.countReceived({ path: '/api/v1/location/update' })).toBeGreaterThan(2)
})

test('who presses once more to set out does not say that they are there', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|API request failed/)
  const { requestId, responseId } = await findHelper(service)
  const page = await openAs('igor', 'about:blank')
  await page.clock.install()
  await page.goto(`/my-responses?response=${responseId}`)
  await settled(service, '/api/v1/responses/my')
  const { x, y, width } = (await page.getByRole('button', { name: 'Я в пути' }).boundingBox())!
  const press = () => page.mouse.click(x + width - 10, y + 10)
  const next = page.getByRole('button', { name: 'Я прибыл' })
  const arrivals = () => service.countReceived({ path: `/api/v1/help-requests/${requestId}/arrive` })

  // The reply is lost, and the list tells that they have set out.
  await service.fault({ path: `/api/v1/help-requests/${requestId}/start-route`, run: true, cut: true })
  await stopTime(page)
  await press()
  await expect.poll(async () => (await page.clock.runFor(50), next.isVisible())).toBe(true)
  await press()
  await page.clock.runFor(500)
  expect(await arrivals()).toBe(0)
  await press()
  await expect.poll(arrivals, 'who has read it means it').toBe(1)
})

test('whoever opens a help by a double press takes no step on it', async ({ openAs, service }) => {
  for (let help = 0; help < 6; help++) {
    const { requestId } = await findHelper(service)
    await take(service, 'anna', `/help-requests/${requestId}/complete`)
  }
  const page = await openAs('igor', '/my-responses')
  await settled(service, '/api/v1/responses/my')
  // Where it stands, the button for the rating comes up.
  await page.getByRole('link', { name: 'Сел аккумулятор' }).last().dblclick({ delay: 100 })
  await expect(page.getByRole('button', { name: 'Оценить заявителя' })).toBeVisible()
  // No question lies over the way back.
  await press(page, 'Назад')
  await expect(page.getByRole('heading', { name: 'Мои отклики' })).toBeVisible()
})

test('the way is lit until the helper is near, and neither button moves when the arrival takes its turn', async ({
  openAs,
  service,
}) => {
  const { requestId, responseId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  const page = await openAs('igor', '/my-responses')
  const arrival = page.getByRole('button', { name: 'Я прибыл' })
  const lit = /button-main/
  await expect(arrival).not.toHaveClass(lit)
  await page.goto(`/my-responses?response=${responseId}`)
  const way = page.getByRole('button', { name: 'Навигатор' })
  await expect(way).toHaveClass(lit)
  await expect(arrival).not.toHaveClass(lit)
  const places = async () => [await way.boundingBox(), await arrival.boundingBox()]
  const before = await places()
  await page.context().setGeolocation({ latitude: 54.7101, longitude: 20.51, accuracy: 12 })
  await expect(arrival).toHaveClass(lit)
  await expect(way).not.toHaveClass(lit)
  expect(await places()).toEqual(before)
})

test('both read how long the drive will take, from its first moment on', async ({ openAs, service }) => {
  const { requestId, responseId } = await findHelper(service)
  const anna = await openAs('anna', `/my-requests?request=${requestId}`)
  const igor = await openAs('igor', `/my-responses?response=${responseId}`)
  await press(igor, 'Я в пути')
  for (const page of [anna, igor]) {
    const board = page.getByRole('main').locator('.board')
    await expect(board).toContainText('1 мин')
    await expect(board).toContainText('0,4 км')
  }
})

test('whoever was chosen by two people finds both at home, and first the one they drive to', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  await findHelper(service, 'igor', 'olga')
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  const page = await openAs('igor', '/dashboard')
  await press(page, 'Позже')
  const awaited = page.getByRole('link', { name: /Сообщите, когда приедете|Заявитель ждёт вас/ })
  await expect(awaited).toHaveText([/^Анна/, /^Ольга/])
  await awaited.first().click()
  await expect(page.getByRole('button', { name: 'Я прибыл' })).toBeVisible()
})

test('no list of a helper waits until the service has said who is signed in', async ({ openAs, service }) => {
  await service.reset('demo')
  await service.fault({ path: '/api/v1/auth/me', hold: true, times: 0 })
  const page = await openAs('igor')
  for (const [path, content] of [
    ['/my-responses', 'Сел аккумулятор'],
    ['/my-helps', 'Прокол колеса'],
    ['/leaderboard', 'Ваше место'],
  ] as const) {
    await page.goto(path)
    await expect(page.getByRole('main').getByText(content).first()).toBeVisible()
  }
})

test('whoever comes back to the leaderboard sees it as it is now', async ({ openAs, service }) => {
  await service.reset('demo')
  const page = await openAs('igor', '/leaderboard')
  const mine = page.getByRole('region', { name: 'Ваше место' })
  await expect(mine).toContainText('640')
  await service.change('users', idOf('igor'), { helper_xp: 660 })
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  await expect(mine).toContainText('660')
})

test('a helper who sets out before the service has said who they are reads why it refuses', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/409/)
  const { requestId } = await findHelper(service)
  const sayWho = await service.fault({ path: '/api/v1/auth/me', hold: true, times: 0 })
  const path = `/api/v1/help-requests/${requestId}/start-route`
  const body = { error: 'Заявку уже закрыли' }
  const refuse = await service.fault({ method: 'POST', path, hold: true, status: 409, body })
  const page = await openAs('igor', '/my-responses')
  await press(page, 'Я в пути')
  await expect.poll(() => service.countReceived({ path })).toBe(1)
  const said = page.waitForResponse('**/auth/me')
  await sayWho()
  await (await said).finished()
  await refuse()
  await expect(page.getByText('Заявку уже закрыли').first()).toBeVisible()
})

test('an offer without an answer can be taken back after an hour', async ({ openAs, service }) => {
  const { requestId, responseId } = await offer(service)
  const ago = (minutes: number) => ({ created_at: new Date(Date.now() - minutes * 60_000).toISOString() })
  await service.change('responses', responseId, ago(59))
  const page = await openAs('igor', '/my-responses')
  await page.getByRole('link', { name: 'Сел аккумулятор' }).click()
  await expect(page.getByText('Ваше сообщение:')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Отозвать' })).toBeHidden()

  await service.change('responses', responseId, ago(61))
  await service.change('requests', requestId, { status: 'expired' })
  await page.reload()
  await expect(page.getByRole('heading', { name: 'Истекла' })).toBeVisible()
  await expect(page.getByRole('button', { name: 'Отозвать' })).toBeHidden()

  await service.change('requests', requestId, { status: 'active' })
  await page.reload()
  await press(page, 'Отозвать')
  await press(page, 'Да, отозвать')
  await expect(page.getByText('Отклик успешно отозван')).toBeVisible()
  await expect(page.getByRole('heading', { name: 'У вас пока нет откликов' })).toBeVisible()
  await expect(page).toHaveURL('/my-responses') // which opens nothing when the list comes back
  expect((await service.state()).responses).toMatchObject([{ status: 'cancelled' }])
})

test('nothing moves under a finger that confirms one payment after the other', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/500/)
  await service.changeConfig({ maxRequestsPerDay: 100 })
  for (let help = 0; help < 12; help++) {
    const { requestId } = await findHelper(service)
    await take(service, 'anna', `/help-requests/${requestId}/complete`)
    if (help % 5) continue
    const transfer = { help_request_id: requestId, amount: 700 }
    const { data: payment } = await take(service, 'anna', '/payments/sbp/create', transfer)
    await take(service, 'anna', `/payments/${payment.id}/confirm-payer`)
  }
  await offerHelp(service, 'igor', await askForHelp(service, 'olga'))

  const status = '/api/v1/ratings/help-request/*/status'
  await service.fault({ path: status, status: 500 }) // one has to be asked for again
  const tell = await service.fault({ path: status, hold: true, times: 0 })
  const page = await openAs('igor', '/my-responses', { asksOften: true })
  const rows = page.getByRole('main').getByRole('link', { name: 'Сел аккумулятор' })
  await expect(rows.first(), 'what goes on stands above what is over').toContainText('Ожидает')
  const paid = page.getByRole('button', { name: 'Подтвердить получение оплаты' })
  await expect(paid).toHaveCount(3)
  await settled(service, '/api/v1/responses/my')
  const places = () =>
    rows.evaluateAll((all: HTMLElement[]) => all.map(row => [row.getAttribute('href'), row.offsetTop]))
  const before = await places()

  await tell()
  await expect(page.getByText('Оцените заявителя')).toHaveCount(8)
  expect(await places()).toEqual(before)
  // The notice that says so moves the whole list, for as long as it is there.
  const held = page.waitForFunction(
    () => getComputedStyle(document.querySelector('#my-responses')!).pointerEvents === 'none',
  )
  await paid.first().click()
  await held
  await expect(paid).toHaveCount(2)
  expect(await places()).toEqual(before)
  expect(await service.countReceived({ path: status }), 'ten, and one of them again').toBe(11)

  await service.forgetReceived()
  await page.goto('/my-helps')
  await expect(page.getByRole('button', { name: 'Оценить заявителя' }).first()).toBeVisible()
  expect(await service.countReceived({ path: status }), 'only those that are near').toBeLessThan(12)
})

test('the requester isn’t asked to help with their own request', async ({ openAs, service }) => {
  const { responseId } = await findHelper(service)
  const page = await openAs('igor', `/my-responses?response=${responseId}`)
  await press(page, 'Поделиться') // Anna is his only friend
  await expect(page.getByRole('dialog')).toContainText('Больше некого пригласить')
})

test('a requester can be reported, and once only when a reply is lost', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/429|ERR_/)
  const { requestId, responseId } = await findHelper(service)
  const page = await openAs('igor', `/my-responses?response=${responseId}`)
  await press(page, 'Жалоба')
  const reportIt = page.getByRole('button', { name: 'Отправить' })
  await expect(reportIt).toHaveAccessibleDescription('Укажите причину')
  await reportIt.press('Enter')
  await expect(page.getByRole('radio').first()).toBeFocused()
  await page.getByRole('radio', { name: 'Мошенничество' }).click()
  await service.fault({ path: '/api/v1/reports', status: 429, body: { message: 'Не чаще раза в минуту' } })
  await press(page, 'Отправить')
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText('Не чаще раза в минуту')
  await service.fault({ path: '/api/v1/reports', run: true, cut: true })
  await press(page, 'Отправить')
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(/Нет связи с сервером/)
  await press(page, 'Отправить')
  await expect(page.getByText('Жалоба принята.')).toBeVisible()
  expect((await service.received({ path: '/api/v1/reports' }))[0]!.body).toMatchObject({
    reason: 'fraud',
    comment: null,
    help_request_id: requestId,
  })
  expect((await service.state()).reports).toHaveLength(1)
})

test('nothing is shown of a broken list', async ({ openAs, service }) => {
  const { responseId } = await offer(service)
  await service.change('responses', responseId, { status: 'lost' })
  const page = await openAs('igor', '/my-responses')
  await expect(page.getByRole('heading', { name: 'Не удалось загрузить ваши отклики' })).toBeVisible()
  await settled(service, '/api/v1/responses/my')
  await service.change('responses', responseId, { status: 'pending' })
  await press(page, 'Повторить')
  await expect(page.getByText('Сел аккумулятор')).toBeVisible()
})
