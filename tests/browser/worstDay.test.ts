import type { Page } from '@playwright/test'
import { idOf } from '../../local-service/demo'
import { expect, test } from './fixtures'
import { isShown, sensiblePerson, type SensiblePerson } from './sensiblePerson'
import type { TestService } from './service'
import { signInAdmin } from './signInAdmin'

/* Only on demand. A hundred rounds: ROUNDS=100 SEED=1 npx playwright test worstDay --workers 2 --retries 0 */

const rounds = Number(process.env.ROUNDS) || 0
const firstSeed = Number(process.env.SEED) || 1
/** How many of a hundred requests have bad luck. */
const percent = Number(process.env.PERCENT) || 10

test.use({
  permissions: ['geolocation', 'microphone'],
  geolocation: { latitude: 54.7265, longitude: 20.4871, accuracy: 12 },
  contextOptions: { reducedMotion: 'reduce' },
})

const chat = (page: Page) => page.getByRole('log')
const has = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first().isVisible()

for (let seed = firstSeed; seed < firstSeed + rounds; seed++) {
  test(`nothing is lost and nobody is left alone on the worst day, SEED=${seed}`, async ({
    openAs,
    service,
    browser,
    allowErrors,
  }) => {
    test.setTimeout(1_200_000)
    allowErrors(/Failed to load resource|WebSocket (connection|is already)|API request failed|ERR_/)
    const anna = sensiblePerson(service, 'anna', await openAs('anna', '/create-request'), seed)
    const igor = sensiblePerson(service, 'igor', await openAs('igor', '/notifications'), seed)
    const clearUp = await service.weather(String(seed), percent)

    await askForHelp(anna)
    await offerHelp(igor)
    await acceptHelp(anna)
    const requestId = /chat\/([^?]+)/.exec(anna.page.url())![1]!
    await talk(anna, igor, requestId)
    await call(anna, igor, requestId)
    await help(igor)
    await Promise.all([thank(anna), bePaid(igor)])
    await complain(anna, igor)

    const office = await browser.newContext({ baseURL: service.origin })
    const nina = await office.newPage()
    await signInAdmin(nina, service, 'nina')
    await nina.goto('/admin/reports').catch(() => {})
    await decide(sensiblePerson(service, 'nina', nina, seed))
    await office.close()

    for (const { page } of [anna, igor]) await page.goto(`/chat/${requestId}`).catch(() => {})
    await clearUp()
    for (const person of [anna, igor]) await person.calmDown()
    await allIsWell(service, anna.page, igor.page, requestId)
  })
}

const askForHelp = (anna: SensiblePerson) =>
  anna.pursue({
    at: '/create-request',
    isFulfilled: async page =>
      page.url().endsWith('/map') ||
      (page.url().endsWith('/my-requests') && (await isShown(page, 'Сел аккумулятор'))),
    ways: [
      page => page.getByRole('alert').getByRole('link', { name: 'Мои заявки' }),
      page => page.getByRole('radio', { name: 'Прикурить', checked: false }),
      'Далее',
      'Создать заявку',
    ],
  })

const offerHelp = (igor: SensiblePerson) =>
  igor.pursue({
    at: '/notifications',
    isFulfilled: async page =>
      page.url().includes('/my-responses') && (await isShown(page, 'Сел аккумулятор')),
    ways: [
      page => page.getByRole('alertdialog').getByRole('button', { name: 'Отклонить' }),
      page => page.getByRole('link', { name: 'Открыть в моих откликах' }),
      page => [page.getByRole('textbox', { name: 'Ваше сообщение автору заявки' }), 'Буду через 10 минут'],
      'Откликнуться',
      page =>
        page
          .getByRole('main')
          .getByRole('button', { name: /^Новая заявка рядом/ })
          .first(),
    ],
  })

const acceptHelp = (anna: SensiblePerson) =>
  anna.pursue({
    at: '/my-requests',
    isFulfilled: async page => page.url().includes('/chat/'),
    ways: [
      'Посмотреть',
      'Принять',
      'Принять помощь',
      'Открыть чат с помощником',
      page => page.getByRole('link', { name: 'Посмотреть отклики' }),
      page => page.getByRole('link', { name: 'Написать' }),
      page => page.getByRole('main').getByRole('link', { name: 'Сел аккумулятор' }),
    ],
  })

/** Both write at the same time, and each reads all that the other has written. */
async function talk(anna: SensiblePerson, igor: SensiblePerson, requestId: string) {
  const enter = (person: SensiblePerson) =>
    person.pursue({
      at: `/chat/${requestId}`,
      isFulfilled: async page =>
        page.url().includes(requestId) &&
        (await page.getByRole('textbox', { name: 'Сообщение' }).isVisible()),
      ways: ['Перейти в чат'],
    })
  await Promise.all(
    [anna, igor].map(async (person, place) => {
      for (const text of written[place]!) {
        await enter(person)
        await person.say(text)
      }
    }),
  )
  await Promise.all(
    [anna, igor].map((person, place) =>
      person.pursue({
        at: `/chat/${requestId}`,
        isFulfilled: async page => (await chat(page).innerText()).includes(written[1 - place]!.at(-1)!),
        ways: [page => page.getByRole('button', { name: 'Повторить отправку сообщения' })],
      }),
    ),
  )
}
const written = [
  ['Стою у моста', 'Машина синяя', 'Аварийка горит'],
  ['Выезжаю', 'Провода с собой', 'Вижу вас'],
]

/** She calls until they have talked; a line that is cut then may end it at once. */
async function call(anna: SensiblePerson, igor: SensiblePerson, requestId: string) {
  const at = `/chat/${requestId}`
  let haveTalked = false
  async function isFulfilled(page: Page) {
    // Not in one expression: who has looked a moment longer would take the other's word back.
    if (await isShown(page, /Подключено/)) haveTalked = true
    return haveTalked
  }
  await Promise.all([
    anna.pursue({ at, isFulfilled, ways: [page => page.getByRole('button', { name: 'Голосовой звонок' })] }),
    igor.pursue({ at, isFulfilled, ways: ['Ответить на звонок'] }),
  ])
  const isOver = async (page: Page) => !(await has(page, 'Завершить звонок'))
  await Promise.all(
    [anna, igor].map(person => person.pursue({ at, isFulfilled: isOver, ways: ['Завершить звонок'] })),
  )
}

const help = (igor: SensiblePerson) =>
  igor.pursue({
    at: '/my-responses',
    isFulfilled: page => isShown(page, 'Работа выполнена — ждём подтверждения'),
    ways: [
      'Я в пути',
      'Я прибыл',
      'Работа выполнена',
      page => page.getByRole('link', { name: 'Сел аккумулятор' }),
    ],
  })

/** Ends the help, thanks for it and pays, in whatever order the screen asks for it. */
const thank = (anna: SensiblePerson) =>
  anna.pursue({
    at: '/my-requests',
    isFulfilled: async page =>
      page.url().includes('/my-requests?') &&
      (await isShown(page, 'Оплачено')) &&
      !(await has(page, 'Оценить')),
    ways: [
      'Да, завершить',
      page => page.getByRole('button', { name: 'Оценка 5 из 5', pressed: false }),
      'Отправить',
      'Перевёл, подтвердить',
      page => page.getByRole('main').getByRole('link', { name: 'Сел аккумулятор' }),
      'Завершить',
      'Оценить',
      'Оплатить по СБП',
    ],
  })

const bePaid = (igor: SensiblePerson) =>
  igor.pursue({
    at: '/my-responses',
    isFulfilled: async page =>
      (await isShown(page, 'Оплата подтверждена')) && !(await has(page, 'Оценить заявителя')),
    ways: [
      page => page.getByRole('button', { name: 'Оценка 4 из 5', pressed: false }),
      'Отправить',
      page => page.getByRole('main').getByRole('link', { name: 'Сел аккумулятор' }),
      'Подтвердить получение оплаты',
      'Оценить заявителя',
    ],
  })

/** What she says to the whole town goes too far, and he tells the moderators. */
async function complain(anna: SensiblePerson, igor: SensiblePerson) {
  const enter = (person: SensiblePerson) =>
    person.pursue({
      at: '/city-chats',
      isFulfilled: async page =>
        page.url().includes('/city-chats') &&
        (await page.getByRole('textbox', { name: 'Сообщение' }).isVisible()),
      ways: [
        page => page.getByRole('link', { name: 'Зеленоградск' }),
        page => page.getByRole('button', { name: 'Зеленоградск' }),
        page => [page.getByRole('searchbox', { name: 'Поиск города' }), 'зеленоградск '],
      ],
    })
  await Promise.all([enter(anna), enter(igor)])
  await anna.say(rudeness)
  await igor.pursue({
    at: '/city-chats',
    isFulfilled: async page => (await chat(page).innerText()).includes(rudeness),
    ways: [page => page.getByRole('link', { name: 'Зеленоградск' })],
  })
  await igor.pursue({
    at: '/my-responses',
    isFulfilled: page => isShown(page, 'Жалоба принята.'),
    ways: [
      page => page.getByRole('radio', { name: 'Грубость / оскорбления', checked: false }),
      'Отправить',
      'Жалоба',
      page => page.getByRole('main').getByRole('link', { name: 'Сел аккумулятор' }),
    ],
  })
}
const rudeness = 'Все здесь водят как попало'

const decide = (nina: SensiblePerson) =>
  nina.pursue({
    at: '/admin/reports',
    isFulfilled: page => isShown(page, 'Жалоб с таким статусом нет'),
    ways: [
      // A hotel's page in place of the service's word ends an administrator's sign-in.
      page => [page.getByLabel('Имя пользователя или email'), 'nina'],
      page => [page.getByLabel('Пароль', { exact: true }), 'Kivrel-admin-2026'],
      'Войти в панель',
      page => [page.getByLabel('Комментарий модератора'), 'Пишите вежливо.'],
      'Решить и предупредить',
      'Предупредить',
      page => page.getByRole('link', { name: /#\d/ }).first(),
    ],
  })

/** Both people see what the service knows, without a further look, and it is all that they have done, once. */
async function allIsWell(service: TestService, anna: Page, igor: Page, requestId: string) {
  const texts = written.flat()
  for (const page of [anna, igor]) {
    for (const text of texts) await expect(chat(page).getByText(text, { exact: true })).toHaveCount(1)
  }
  const { requests, responses, payments, ratings, reports, messages } = await service.state()
  expect(requests).toMatchObject([{ id: requestId, status: 'completed', payment_completed: true }])
  expect(responses).toMatchObject([{ status: 'accepted', helper_id: idOf('igor') }])
  expect(payments).toMatchObject([{ status: 'completed' }])
  expect(ratings.map(({ rating }) => rating).sort()).toEqual([4, 5])
  // Whoever goes on in a second tab may complain there, too.
  const decided = { status: 'resolved', reporter_id: idOf('igor') }
  expect(reports).toMatchObject([decided, ...reports.slice(1).map(() => decided)])
  const said = messages.map(({ content }) => content)
  for (const own of [...written, [rudeness]]) expect(said.filter(text => own.includes(text!))).toEqual(own)
}
