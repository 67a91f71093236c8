import { acceptHelp, offerToHelp, press, rate } from '../daySteps'
import { afterALook } from '../finger'
import { expect, test } from '../fixtures'

const permissions = ['geolocation']
test.use({ permissions, geolocation: { latitude: 54.7265, longitude: 20.4871, accuracy: 12 } })

test('Anna is helped by Igor also where the service words its replies differently', async ({
  openAs,
  service,
}) => {
  await service.answerOtherwise()

  const anna = await openAs('anna', '/create-request')
  await anna.getByText('Прокол колеса').click()
  await press(anna, 'Далее')
  await anna.getByText('Замена колеса').click()
  await press(anna, 'Далее')
  await expect(anna.getByText('Рекомендованная цена')).toBeVisible()
  await press(anna, 'Далее', afterALook)
  await press(anna, 'Создать заявку', afterALook)
  await expect(anna.getByRole('link', { name: 'Ваша заявка' })).toBeVisible()

  const igor = await openAs('igor', '/map')
  await igor.getByRole('button', { name: /^Колесо.*Нажмите, чтобы открыть/ }).press('Enter')
  await press(igor, 'Подробнее и откликнуться')
  await offerToHelp(igor, 'Рядом, домкрат с собой')
  await igor.goto('/my-responses')
  await expect(igor.getByRole('link', { name: 'Прокол колеса' })).toBeVisible()
  await acceptHelp(anna)

  await press(igor, 'Позже')
  await anna.goto('/my-requests')
  const waiting = anna.getByRole('main').getByRole('link', { name: 'Прокол колеса' })
  await expect(waiting).toBeVisible()
  await press(igor, 'Я в пути')
  await expect(waiting).toContainText('Помощник в пути')
  await press(igor, 'Я прибыл')
  await press(igor, 'Работа выполнена', afterALook)
  await anna.goto('/my-requests')
  await waiting.click()
  await press(anna, 'Завершить')
  await press(anna, 'Да, завершить')
  await press(anna, 'Оценить')
  await rate(anna, 5)
  await igor.goto('/my-helps')
  await press(igor, 'Оценить заявителя')
  await rate(igor, 4)
  await expect(igor.getByText('Оценки завершены')).toBeVisible()
})
