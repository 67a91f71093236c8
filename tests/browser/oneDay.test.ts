import { devices } from '@playwright/test'
import {
  acceptHelp,
  askOnceMore,
  askWhatToDo,
  callForHelp,
  callTheOther,
  complainAbout,
  decide,
  driveThere,
  finishHelp,
  join,
  offerToHelp,
  press,
  rate,
  settle,
} from './daySteps'
import { expect, test } from './fixtures'
import { deliverPush, pressNotice, withPushes } from './pushSteps'
import { workerReady } from './workerReady'

const roadside = { latitude: 54.7265, longitude: 20.4871 }
const nearby = { latitude: 54.7305, longitude: 20.4871 }
const desktop = { ...devices['Desktop Chrome'], viewport: { width: 1280, height: 800 } }
const permissions = ['geolocation', 'notifications', 'microphone', 'camera']
test.use({
  ...withPushes,
  permissions,
  geolocation: { ...nearby, accuracy: 8 },
  contextOptions: { reducedMotion: 'reduce' },
})

test('one day: Anna comes to Kivrel, breaks down and is helped by Igor, and a complaint of hers is heard', async ({
  page,
  browser,
  signIn,
  service,
  allowErrors,
}) => {
  test.slow()
  allowErrors(/\/calls\/[^/]+\/(sdp|ice-candidate)/)
  await service.reset('demo')

  // Igor has put his phone away.
  await signIn(page, 'igor')
  await page.goto('/login')
  await workerReady(page)
  // None of the application's pages is open any more.
  await page.goto('/news')

  // Anna joins, and then her car doesn't start.
  const device = await browser.newContext({
    serviceWorkers: 'block',
    geolocation: { ...roadside, accuracy: 12 },
    viewport: { width: 320, height: 568 },
  })
  const anna = await device.newPage()
  const annaId = await join(anna, service, {
    'Ваше имя': 'Анна Лаптева',
    Телефон: '89005551234',
    Email: 'anna.lapteva@kivrel.example',
    Пароль: 'дорога2026',
  })
  await askWhatToDo(anna, 'Машина не заводится, только щёлкает. Что делать?')
  const request_id = await callForHelp(anna, service, annaId)

  // His phone tells him of her.
  await deliverPush(page, {
    type: 'help_request_new',
    message_key: 'notification.help_request_new.v1',
    request_id,
  })
  const igor = (await pressNotice(page, 'Новая заявка рядом'))!
  await offerToHelp(igor, 'Еду мимо, провода есть')
  await acceptHelp(anna)
  await askOnceMore(anna)
  await press(igor, 'Перейти в чат')
  await callTheOther(igor, anna)

  await driveThere(igor, anna, roadside)
  await finishHelp(igor, anna)
  await settle(anna, igor)
  await press(igor, 'Оценить')
  await rate(igor, 4)
  await expect(igor.getByText('Спасибо за оценку')).toBeVisible()

  // In the evening somebody is rude to her in the chat of all drivers.
  await anna.goto('/global-chat')
  const subject = await complainAbout(anna, 'Дмитрий Руденко', 'Оскорбляет тех, кто просит о помощи.')
  const desk = await browser.newContext({ ...desktop, serviceWorkers: 'block' })
  await decide(await desk.newPage(), subject, 'Дмитрий предупреждён. Спасибо!')
  await expect(anna.getByText('Дмитрий предупреждён. Спасибо!')).toBeVisible()
  await expect(anna.getByText('Решено').filter({ visible: true })).toBeVisible()

  await device.close()
  await desk.close()
})
