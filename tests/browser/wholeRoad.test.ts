import type { Page } from '@playwright/test'
import { connected } from './connected'
import { expect, test } from './fixtures'
import { steer } from './keyboard'

const place = { latitude: 54.7265, longitude: 20.4871, accuracy: 12 }
test.use({ permissions: ['geolocation'], geolocation: place })

const state = (page: Page) => page.getByRole('main').getByRole('heading').last()

test(
  'two people meet on the road by keyboard alone: from the first page to the money and the thanks',
  { tag: '@desktop' },
  async ({ page: anna, openAs, service }) => {
    test.slow()
    await anna.goto('/')
    const igor = await openAs('igor', '/map')
    const [annas, igors] = [steer(anna), steer(igor)]
    const leaveChat = async () => {
      await annas.press('Назад')
      await annas.press('Заявки')
      await annas.follow('Мои заявки')
      await annas.follow('Прокол колеса')
    }

    // Anna signs in and asks for help, with a picture and her place.
    await annas.follow('Войти')
    await annas.write('Email или телефон', 'anna@kivrel.example')
    await annas.write('Пароль', 'Kivrel2026')
    await annas.press('Войти')
    await connected(service, 'anna')
    await connected(service, 'igor')
    await annas.follow(/SOS|Нужна помощь/)
    await annas.choose('Прокол колеса')
    await annas.press('Далее')
    await annas.choose('Замена колеса')
    const gallery = anna.waitForEvent('filechooser')
    await annas.press('Добавить фото')
    await (await gallery).setFiles('public/icons/icon-512x512.png')
    await annas.press('Далее')
    await annas.press('Далее')
    await annas.press('Создать заявку')

    // Igor hears of her, and wants to name his own price.
    await igors.press('Отклонить')
    if (igor.viewportSize()!.width < 768) await igors.press('Показать активные заявки: 1')
    await igors.follow('Прокол колеса')
    await igors.write('Ваше сообщение автору заявки', 'Рядом, домкрат с собой')
    await igors.goTo(igor.getByRole('switch', { name: 'Предложить другую цену' }))
    await igor.keyboard.press('Space')
    await igors.write('Ваша цена', '900')
    await igors.press('Откликнуться')
    await expect(igor).toHaveURL('/my-responses')

    // She accepts it.
    await annas.press('Посмотреть')
    await annas.press('Принять помощь')
    await expect(anna.getByRole('dialog')).toContainText('900 ₽')
    await annas.press('Принять')
    await expect(anna).toHaveURL(/\/chat\//)
    await expect(anna.getByRole('textbox', { name: 'Сообщение' })).toHaveValue(/^Отлично! Жду вас\./)

    // He drives, arrives and helps, while she looks on.
    await igors.press('Позже')
    await igors.follow('Прокол колеса')
    await leaveChat()
    await expect(state(igor)).toHaveText('Заявитель ждёт вас')
    await igors.press('Я в пути')
    await expect(state(anna)).toHaveText('Помощник едет к вам')
    await expect(state(igor)).toHaveText('В пути')
    await igors.press('Я прибыл')
    await expect(state(anna)).toHaveText('Помощник ждёт вас')
    // Meeting, they are led to their chat.
    await expect(anna).toHaveURL(/\/chat\//)
    await leaveChat()
    await expect(state(igor)).toHaveText('Заявитель знает, что вы рядом')
    await igors.press('Работа выполнена')
    await expect(state(igor)).toHaveText('Работа выполнена — ждём подтверждения')
    await expect(state(anna)).toHaveText('Подтвердите завершение')
    await annas.press('Завершить')
    await annas.press('Да, завершить')

    // Both thank each other, and she pays.
    await annas.press('Оценить')
    await annas.press('Оценка 5 из 5')
    await annas.press('Отправить')
    await expect(anna.getByText('Ваша оценка сохранена')).toBeVisible()
    await annas.press('Оплатить по СБП')
    await annas.press('Перевёл, подтвердить')
    await igors.press('Подтвердить получение оплаты')
    await expect(igor.getByText('Оплата подтверждена').first()).toBeVisible()
    await igors.press('Заявки')
    await igors.follow('Мои помощи')
    await igors.press('Оценить заявителя')
    await igors.press('Оценка 4 из 5')
    await igors.press('Отправить')
    await expect(igor.getByText('Оценки завершены')).toBeVisible()

    const { requests, payments, ratings } = await service.state()
    expect(requests).toMatchObject([{ status: 'completed', agreed_amount: 900, payment_completed: true }])
    expect(payments).toMatchObject([{ status: 'completed', amount: 900 }])
    expect(ratings.map(({ rating }) => rating).sort()).toEqual([4, 5])
  },
)
