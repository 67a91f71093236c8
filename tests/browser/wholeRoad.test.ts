import type { Page } from '@playwright/test'
import { connected } from './connected'
import { expect, test } from './fixtures'

const place = { latitude: 54.7265, longitude: 20.4871, accuracy: 12 }
test.use({ permissions: ['geolocation'], geolocation: place })

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const state = (page: Page) => page.getByRole('heading', { level: 1 }).last()

/** Notices of the same news may come up over any screen. */
async function putOff(page: Page) {
  const later = page.getByRole('button', { name: 'Позже' })
  await page.addLocatorHandler(later, () => later.click())
}

test('two people meet on the road: from the call for help to the money and the thanks', async ({
  openAs,
  service,
}) => {
  test.slow()
  const anna = await openAs('anna', '/create-request')
  const igor = await openAs('igor', '/map')
  await connected(service, 'anna')
  await connected(service, 'igor')

  // Anna asks for help, with a picture and her place.
  await anna.getByRole('radio', { name: 'Прокол колеса' }).click()
  await press(anna, 'Далее')
  await anna.getByRole('radio', { name: 'Замена колеса' }).click()
  const gallery = anna.waitForEvent('filechooser')
  await press(anna, 'Добавить фото')
  await (await gallery).setFiles('public/icons/icon-512x512.png')
  await press(anna, 'Далее')
  await press(anna, 'Далее')
  await press(anna, 'Создать заявку')

  // Igor finds her, and names his own price.
  await igor.getByRole('link', { name: 'Прокол колеса' }).click()
  await igor.getByLabel('Ваше сообщение автору заявки').fill('Рядом, домкрат с собой')
  await igor.getByRole('switch', { name: 'Предложить другую цену' }).click()
  await igor.getByLabel('Ваша цена').fill('900')
  await press(igor, 'Откликнуться')
  await expect(igor).toHaveURL('/my-responses')

  // She accepts it.
  await press(anna, 'Посмотреть')
  await press(anna, 'Принять помощь')
  await expect(anna.getByRole('dialog')).toContainText('900 ₽')
  await press(anna, 'Принять')
  await expect(anna).toHaveURL(/\/chat\//)
  await expect(anna.getByText('Отлично! Жду вас.')).toBeVisible()

  // He drives, arrives and helps, while she looks on.
  await putOff(igor)
  await igor.getByRole('link', { name: 'Прокол колеса' }).click()
  await anna.getByRole('link', { name: 'Мои заявки' }).click()
  await anna.getByRole('link', { name: 'Прокол колеса' }).click()
  await press(igor, 'Я в пути')
  await expect(state(anna)).toHaveText('Помощник едет к вам')
  await press(igor, 'Я прибыл')
  await expect(state(anna)).toHaveText('Помощник ждёт вас')
  // Meeting, they are led to their chat.
  await expect(anna).toHaveURL(/\/chat\//)
  await anna.goBack()
  await press(igor, 'Работа выполнена')
  await expect(state(anna)).toHaveText('Подтвердите завершение')
  await press(anna, 'Завершить')
  await press(anna, 'Да, завершить')

  // Both thank each other, and she pays.
  await press(anna, 'Оценить')
  await press(anna, 'Оценка 5 из 5')
  await press(anna, 'Отправить')
  await expect(anna.getByText('Ваша оценка сохранена')).toBeVisible()
  await press(anna, 'Оплатить по СБП')
  await press(anna, 'Перевёл, подтвердить')
  await press(igor, 'Подтвердить получение оплаты')
  await expect(igor.getByText('Оплата подтверждена').first()).toBeVisible()
  await igor.goto('/my-helps')
  await press(igor, 'Оценить заявителя')
  await press(igor, 'Оценка 4 из 5')
  await press(igor, 'Отправить')
  await expect(igor.getByText('Оценки завершены')).toBeVisible()

  const { requests, payments, ratings } = await service.state()
  expect(requests).toMatchObject([{ status: 'completed', agreed_amount: 900, payment_completed: true }])
  expect(payments).toMatchObject([{ status: 'completed', amount: 900 }])
  expect(ratings.map(({ rating }) => rating).sort()).toEqual([4, 5])
})
