/*
 * Runs the shared check for everybody over the screens of the app, in a separate group of tests
 * for visitors, signed-in people and administrators. Each generated test first has examples() fill
 * the service with demo data and returns the addresses that need real ids. It then signs in if its
 * group calls for that, lists the screens and checks its own share of them. Two more tests open
 * the kit directly: one for the look and the calls, one for a call on a small screen with large
 * letters.
 */
import { idOf } from '../../local-service/demo'
import { chatOf } from './chat/chatSteps'
import { expect, test } from './fixtures'
import { checkForEverybody, expectForEverybody, screensFor, share } from './forEverybody'
import { askForHelp, offerHelp, take } from './requestSteps'
import type { TestService } from './service'
import { signInAdmin } from './signInAdmin'

// Toasts can be called up there.
test.use({ client: 'parts' })

/** New screens join by themselves; only those with something variable in their address need an example. */
async function examples(service: TestService) {
  // Everything below builds on the demo data, so this comes before any record is looked up or
  // added.
  await service.reset('demo')
  // Taken before the calls below add anything: the new request, ticket and chat are known by what
  // those calls return, not from here.
  const { requests, responses, groupChats, reports } = await service.state()
  const own = await askForHelp(service, 'igor')
  await offerHelp(service, 'anna', own)
  // The demo data has to hold a request that igor helps with. Without one, reading helped.id below
  // throws and every group fails, visitors included.
  const helped = requests.find(({ helper_id }) => helper_id === idOf('igor'))!
  const offered = responses.find(
    ({ helper_id, status }) => helper_id === idOf('igor') && status === 'pending',
  )!
  const question = { category: 'general', subject: 'Не приходит код', message: 'Жду уже час' }
  const ticket = await take(service, 'igor', '/support/tickets', question)
  const chat = await chatOf(service, 'anna', 'igor')
  // The state is read anew, since the first reading is older than the calls above. Of igor's cases
  // the first one is taken.
  const [towing] = (await service.state()).assistanceCases.filter(({ user_id }) => user_id === idOf('igor'))
  return {
    params: {
      responses: { requestId: own },
      chat: { requestId: helped.id },
      'direct-chat': { chatId: chat },
      'public-profile': { id: idOf('anna') },
      'not-found': { pathMatch: ['nowhere'] },
    } as Record<string, object>,
    /** What opens beside a list or over a screen. */
    chosenByAdmins: [
      `/admin/users?focus=${idOf('anna')}`,
      `/admin/reports?report=${reports[0]!.id}`,
      `/admin/support?ticket=${ticket.data.id}`,
    ],
    chosen: [
      `/my-requests?request=${own}`,
      `/my-responses?response=${offered.id}`,
      `/city-chats?chat=${groupChats.find(({ kind }) => kind === 'city')!.id}`,
      `/support?ticket=${ticket.data.id}`,
      '/support?ticket=new',
      `/cases?case=${towing!.id}`,
      '/cases?edit=new',
      '/dashboard?guide=help-others',
      '/dashboard?guide=features',
      '/dashboard?article=1',
      ...['Заявки', 'Общение', 'Аккаунт'].map(menu => ['/dashboard', menu] as const),
      ['/my-chats', 'Действия с чатом'],
      ['/friends', 'Добавить друга'],
      ['/friends', 'Открыть действия'],
      [`/responses/${own}`, 'Принять помощь'],
      [`/direct-chat/${chat}`, 'Меню чата'],
      ['/global-chat', 'Поиск по сообщениям'],
      ['/global-chat', 'Прикрепить файл'],
      [`/user/${idOf('anna')}`, 'Заблокировать'],
      ['/profile', 'Редактировать профиль'],
      ['/profile', 'Сменить пароль'],
      ['/profile', 'Мой автомобиль'],
      ['/profile', 'Выйти'],
    ] as const,
  }
}

// The number says over how many tests a group is spread, so this makes 1 + 6 + 3 = 10 tests.
// Visitors have no access value, which means no sign-in and no extra places.
for (const [who, access, parts] of [
  ['visitors', undefined, 1],
  ['people', 'requiresAuth', 6],
  ['administrators', 'requiresAdmin', 3],
] as const) {
  // Counted from 0 for share(), shown from 1 in the name: the last of six is part 5 here and "part
  // 6 of 6" there. The names have to differ, as Playwright refuses two tests with the same title.
  for (let part = 0; part < parts; part++) {
    const name = `everybody can read and use the screens for ${who}, part ${part + 1} of ${parts}`
    test(name, async ({ page, service, signIn }) => {
      // Triples the time limit, as one test goes through many screens.
      test.slow()
      const { params, chosen, chosenByAdmins } = await examples(service)
      if (access === 'requiresAuth') await signIn(page, 'igor')
      if (access === 'requiresAdmin') await signInAdmin(page, service)
      await page.goto('/legal')
      await page.getByRole('button', { name: 'Без аналитики' }).click()

      const screens = await screensFor(page, access, params)
      // The keys are the access values of the groups above, so a new group with an access value
      // needs its own entry here.
      const more = { requiresAuth: chosen, requiresAdmin: chosenByAdmins }
      const places = access ? [...screens, ...more[access]] : screens
      // Each part builds the whole list again and takes its share, so the list must come out alike
      // in every part for the shares to add up to all places.
      await expectForEverybody(page, share(places, part, parts))
    })
  }
}

test('everybody can read and use all parts of the look in all their states, and calls', async ({ page }) => {
  test.slow()
  await page.goto('/kit')
  await page.getByRole('button', { name: 'Без аналитики' }).click()
  // The first await yields a checking function for this page, the second waits for the check
  // itself, which is given a name instead of an address.
  await (
    await checkForEverybody(page)
  )('the kit')
  const calls = ['incoming-video', 'connecting', 'talk-phone-switches', 'video-both-off']
  await expectForEverybody(
    page,
    calls.map(call => `/kit/calls?call=${call}`),
  )
})

test('whoever has a phone on its side and large letters can hang up, whatever else the call tells', async ({
  page,
}) => {
  await page.goto('/kit/calls?call=talk-phone-switches')
  // Playwright has no setting of its own for the font size, so this speaks to the browser by its
  // DevTools protocol, which only Chromium offers.
  const device = await page.context().newCDPSession(page)
  // Twice the usual 16 pixels.
  await device.send('Page.setFontSizes', { fontSizes: { standard: 32 } })
  await page.setViewportSize({ width: 568, height: 320 })
  await expect(page.getByText(/восстанавливаем/)).toBeInViewport()
  // The whole button has to be in view, while for the text above any visible bit will do.
  await expect(page.getByRole('button', { name: 'Завершить звонок' })).toBeInViewport({ ratio: 1 })
})
