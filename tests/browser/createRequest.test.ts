import type { Locator, Page } from '@playwright/test'
import { idOf } from '../../local-service/demo'
import { connected } from './connected'
import { afterALook } from './finger'
import { expect, test } from './fixtures'

const photo = 'public/icons/icon-512x512.png'
const next = (page: Page) => page.getByRole('button', { name: 'Далее' })

/** Up to the last step, with a description that is ready. */
async function fillIn(page: Page) {
  await next(page).click()
  await page.getByRole('radio', { name: 'Прикурить' }).click()
  await next(page).click()
  await next(page).click(afterALook)
}

test.describe('with a located phone', () => {
  test.use({
    permissions: ['geolocation'],
    geolocation: { latitude: 54.7265, longitude: 20.4871, accuracy: 12 },
  })

  test('a request with a photo is out after eight presses, and a helper sees it', async ({
    openAs,
    service,
  }) => {
    const helper = await openAs('igor', '/map')
    await connected(service, 'igor')
    const page = await openAs('anna', '/profile')
    let presses = 0
    const press = (target: Locator) => {
      presses++
      return target.click(afterALook)
    }

    await press(page.getByRole('link', { name: 'SOS Помощь' }).last())
    await press(page.getByRole('radio', { name: 'Прокол колеса' }))
    await press(next(page))
    await press(page.getByRole('radio', { name: 'Замена колеса' }))
    const gallery = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: 'Добавить фото' }).dblclick()
    await (await gallery).setFiles(photo)
    await press(next(page))
    await press(next(page))
    await expect(page.getByText('Геолокация (90%). Точность: 12 м')).toBeVisible()
    await expect(page.getByText('Советский проспект, 43')).toBeVisible()
    await press(page.getByRole('button', { name: 'Создать заявку' }))

    await expect(page).toHaveURL('/map')
    await expect(page.getByText('Заявка создана')).toBeVisible()
    expect(presses).toBeLessThanOrEqual(8)

    const announcement = helper.getByRole('alertdialog', { name: 'Прокол колеса' })
    await announcement.getByRole('button', { name: 'Принять' }).click()
    await expect(page.getByText('1 отклик')).toBeVisible()
    const { requests } = await service.state()
    expect(requests).toMatchObject([
      {
        problem_type: 'tire',
        description: /домкрат/,
        address: 'Советский проспект, 43, Калининград, Россия',
        latitude: 54.7265,
        longitude: 20.4871,
        images: [{}],
      },
    ])

    await helper.goto(`/responses/${requests[0]!.id}`)
    await helper.getByRole('button', { name: 'Фото 1 из 1' }).click()
    const picture = helper.getByRole('dialog').getByRole('img')
    await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(512)
  })

  test('help goes to where the car has come to while the form was filled in', async ({ openAs, service }) => {
    const page = await openAs('anna', '/create-request')
    await fillIn(page)
    await expect(page.getByText('Геолокация (90%). Точность: 12 м')).toBeVisible()
    await page.context().setGeolocation({ latitude: 54.7064, longitude: 20.5117, accuracy: 9 })
    // For as long the browser answers with where the car was before.
    await page.waitForTimeout(5000)
    await page.getByRole('button', { name: 'Создать заявку' }).click(afterALook)
    await expect(page).toHaveURL('/map')
    expect((await service.state()).requests).toMatchObject([
      { latitude: 54.7064, longitude: 20.5117, address: 'улица Канта, 1, Калининград, Россия' },
    ])
  })

  test('the place that is written last is the one that counts, as an address or as coordinates', async ({
    openAs,
    service,
  }) => {
    const page = await openAs('anna', '/create-request')
    await fillIn(page)
    const back = page.getByRole('button', { name: 'Назад' })
    await back.click(afterALook)
    await page.getByRole('tab', { name: 'Вручную' }).click()
    const [address, latitude] = ['Адрес', 'Широта'].map(name => page.getByRole('textbox', { name }))
    for (const [field, written, shown] of [
      [address!, 'улица Канта', 'улица Канта, 1'],
      [address!, 'Советский проспект', 'Советский проспект, 43'],
      [latitude!, '54.71920, 20.50100 (±9 м)', '54.719200, 20.501000'],
    ] as const) {
      await field.fill(written)
      await next(page).click()
      await expect(page.getByText(`Вручную: ${shown}`)).toBeVisible()
      await back.click(afterALook)
    }

    // Beside a point it may only describe the spot: they are asked.
    await address!.fill('Советский проспект')
    await next(page).click()
    await page.getByRole('button', { name: 'Адрес «Советский проспект, 43' }).click(afterALook)
    await expect(page.getByText('Вручную: Советский проспект, 43')).toBeVisible()
    await page.getByRole('button', { name: 'Создать заявку' }).click(afterALook)
    await expect(page).toHaveURL('/map')
    expect((await service.state()).requests).toMatchObject([
      { latitude: 54.7265, longitude: 20.487, address: 'Советский проспект, 43, Калининград, Россия' },
    ])
  })

  test('whoever corrects their place on the map begins where the phone has found them', async ({
    openAs,
  }) => {
    const page = await openAs('anna', '/create-request')
    await fillIn(page)
    await page.getByRole('button', { name: 'Назад' }).click(afterALook)
    await page.getByRole('tab', { name: 'Вручную' }).click()
    await page.getByRole('button', { name: 'Выбрать точку на карте' }).click()
    await expect(async () => {
      await page.getByRole('region', { name: 'Карта для выбора места' }).click()
      await expect(page.getByRole('textbox', { name: 'Широта' })).toHaveValue(/^54\.72/, { timeout: 1000 })
    }).toPass()
  })

  test('whoever has another trouble far from the place that they gave an hour ago calls help to where they are', async ({
    openAs,
    service,
  }) => {
    const page = await openAs('anna', '/create-request')
    await fillIn(page)
    await page.getByRole('button', { name: 'Назад' }).click(afterALook)
    await page.getByRole('tab', { name: 'Вручную' }).click()
    await page.getByRole('textbox', { name: 'Адрес' }).fill('улица Канта')
    await next(page).click()
    await expect(page.getByText('Вручную: улица Канта, 1')).toBeVisible()

    await page.context().setGeolocation({ latitude: 54.9, longitude: 20.6, accuracy: 9 })
    await page.reload()
    await next(page).click(afterALook)
    await next(page).click(afterALook)
    await next(page).click(afterALook)
    await page.getByRole('button', { name: 'Помощь поедет за 22.3 км от вас' }).click(afterALook)
    await expect(page.getByText('Определено автоматически')).toBeVisible()
    await page.getByRole('button', { name: 'Создать заявку' }).click(afterALook)
    await expect(page).toHaveURL('/map')
    expect((await service.state()).requests).toMatchObject([{ latitude: 54.9, longitude: 20.6 }])
  })

  test('whoever names only a road is told that it is no place, and led back to the address', async ({
    openAs,
    service,
  }) => {
    const page = await openAs('anna', '/create-request')
    const road = {
      resultType: 'street',
      position: { lat: 54.7265, lng: 20.4871 },
      mapView: { west: 20.2, south: 54.6, east: 20.8, north: 54.9 },
      address: { label: 'Балтийское шоссе, Россия' },
    }
    await service.fault({ path: '/api/v1/routing/geocoding/geocode', status: 200, body: { items: [road] } })
    await fillIn(page)
    await page.getByRole('button', { name: 'Назад' }).click()
    await page.getByRole('tab', { name: 'Вручную' }).click()
    await page.getByLabel('Адрес').fill('12 км, у моста')
    await next(page).click(afterALook)
    await expect(page.getByText('Вручную: 12 км, у моста, Балтийское шоссе')).toBeVisible()
    await page.getByRole('button', { name: 'Это лишь примерное место' }).click(afterALook)
    await expect(page.getByLabel('Адрес')).toBeFocused()
  })

  test('half a request outlives a reload, and the next form is empty', async ({ openAs }) => {
    const page = await openAs('anna', '/create-request')
    await page.getByRole('radio', { name: 'Прокол колеса' }).click()
    await next(page).click()
    const description = page.getByRole('textbox', { name: 'Опишите проблему' })
    await description.fill('Спустило колесо, домкрата нет')
    await page.reload()
    await expect(page.getByRole('radio', { name: 'Прокол колеса' })).toBeChecked()
    await next(page).click()
    await expect(description).toHaveValue('Спустило колесо, домкрата нет')

    await next(page).click(afterALook)
    await next(page).click(afterALook)
    await page.getByRole('button', { name: 'Создать заявку' }).click(afterALook)
    await expect(page).toHaveURL('/map')
    await page.goto('/create-request')
    await expect(page.getByRole('radio', { name: 'Сел аккумулятор' })).toBeChecked()
    await next(page).click()
    await expect(description).toHaveValue('')
  })

  test('after a lost reply it says what to check, and no second request comes to be', async ({
    openAs,
    service,
    allowErrors,
  }) => {
    allowErrors(/ERR_|409|API request failed/)
    const page = await openAs('anna', '/create-request')
    await fillIn(page)
    await service.fault({ method: 'POST', path: '/api/v1/help-requests', run: true, cut: true })
    const create = page.getByRole('button', { name: 'Создать заявку' })
    await create.click(afterALook)

    const notice = page.getByRole('alert')
    await expect(notice).toContainText('Связь прервалась. Проверьте «Мои заявки» перед повторным созданием.')
    await create.click()
    await expect(notice).toContainText('У вас уже есть активная заявка')
    expect((await service.state()).requests).toHaveLength(1)

    await notice.getByRole('link', { name: 'Мои заявки' }).click()
    await expect(page).toHaveURL('/my-requests')
  })

  test('a mistyped phone number can be corrected and confirmed beside the form', async ({
    openAs,
    service,
  }) => {
    const notConfirmed = { success: true, data: { verified: false, phoneVerified: false } }
    const status = { path: '/api/v1/telegram/verify/status', status: 200, body: notConfirmed, times: 0 }
    const letConfirm = await service.fault(status)
    const page = await openAs('pavel', '/create-request')
    await fillIn(page)
    await page.getByRole('button', { name: 'Подтвердить телефон' }).click(afterALook)
    await page.getByRole('button', { name: 'Изменить номер' }).click()
    await page.getByLabel('Телефон', { exact: true }).fill('8 900 555-12-34')
    await page.getByRole('button', { name: 'Сохранить' }).click()
    await letConfirm()
    await page.getByRole('button', { name: 'Подтвердить через Telegram' }).click(afterALook)
    await expect(page.getByText('Телефон подтверждён')).toBeVisible()
    await page.getByRole('button', { name: 'Создать заявку' }).click(afterALook)
    await expect(page).toHaveURL('/map')
    expect(await service.user('pavel')).toMatchObject({ phone: '+79005551234', phone_verified: true })
  })

  test('a phone number that was confirmed on another device isn’t asked for again', async ({
    openAs,
    service,
  }) => {
    const page = await openAs('pavel', '/create-request')
    const question = page.getByText('Подтвердите номер телефона')
    await expect(question).toBeVisible()
    await connected(service, 'pavel')
    await service.change('users', idOf('pavel'), { phone_verified: true })
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    await expect(question).toBeHidden()
  })

  test('without its photos the request is out all the same', async ({ openAs, service, allowErrors }) => {
    allowErrors(/503|API request failed/)
    const page = await openAs('anna', '/create-request')
    await next(page).click()
    await page.getByRole('radio', { name: 'Прикурить' }).click()
    const gallery = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: 'Добавить фото' }).click()
    await (await gallery).setFiles([photo, photo])
    await next(page).click()
    await next(page).click(afterALook)
    await service.fault({ path: '/api/v1/upload/requests/*/images', status: 503 })
    const showMap = await service.fault({ path: '/assets/MapView-*.js', hold: true })
    await page.getByRole('button', { name: 'Создать заявку' }).click(afterALook)

    await expect(page.getByText('Заявка создана без фотографий')).toBeVisible()
    const published = page.getByRole('button', { name: 'Заявка опубликована' })
    await expect(published).toBeVisible()
    await page.getByRole('button', { name: 'Назад' }).click()
    await expect(published, 'it can’t be corrected any more').toBeVisible()
    await showMap()
    await expect(page).toHaveURL('/map')
    expect(await service.countReceived({ path: '/api/v1/help-requests', method: 'POST' })).toBe(1)
  })
})

/** A grey button can still be reached, and leads to what is missing. */
const pressInVain = (button: Locator) => button.press('Enter')

test('a visitor without an account, a position or an idea gets a request out from the first page on', async ({
  page,
  service,
}) => {
  // Nobody answers the question whether the page may know the position.
  await page.addInitScript(() => (navigator.geolocation.getCurrentPosition = () => {}))
  await page.goto('/')
  await page.getByRole('link', { name: 'Создать заявку' }).click()
  await pressInVain(page.getByRole('button', { name: 'Войти' }))
  await expect(page.getByRole('textbox', { name: 'Email или телефон' })).toBeFocused()

  await page.getByRole('link', { name: 'Создать аккаунт' }).click()
  const register = page.getByRole('button', { name: 'Создать аккаунт' })
  await register.click()
  await expect(page.getByRole('switch', { name: 'Принимаю условия' })).toBeFocused()
  await page.keyboard.press('Space')
  for (const [field, text] of [
    ['Ваше имя', 'Нина Новикова'],
    ['Телефон', '+7 911 111-22-33'],
    ['Email', 'nina@example.ru'],
    ['Пароль', 'Kivrel2026'],
  ] as const) {
    await register.click()
    await expect(page.getByRole('textbox', { name: field })).toBeFocused()
    await page.keyboard.type(text)
  }
  await register.click()

  await expect(page).toHaveURL('/create-request')
  await next(page).click()
  await pressInVain(next(page))
  await expect(page.getByRole('textbox', { name: 'Опишите проблему' })).toBeFocused()
  await page.keyboard.type('Машина не заводится')
  await next(page).click()

  await pressInVain(next(page))
  await expect(page.getByText('Определяю местоположение…')).toBeInViewport()
  const giveAddress = page.getByRole('button', { name: 'Указать адрес' })
  await expect(giveAddress).toBeFocused()
  await giveAddress.click()
  const address = page.getByRole('textbox', { name: 'Адрес' })
  await expect(address).toBeFocused()
  await page.keyboard.type('За мостом')
  await next(page).click()
  await expect(page.getByRole('alert')).toContainText('Адрес не найден')
  await expect(address).toBeFocused()
  await address.fill('улица Канта')
  await next(page).click()
  await expect(page.getByText('Вручную: улица Канта, 1, Калининград, Россия')).toBeVisible()

  const publish = page.getByRole('button', { name: 'Создать заявку' })
  await pressInVain(publish)
  const confirmPhone = page.getByRole('button', { name: 'Подтвердить телефон' })
  await expect(confirmPhone).toBeFocused()
  await confirmPhone.click()
  await expect(page.getByRole('link', { name: 'Открыть @KivrelBot' })).toBeVisible()
  await expect(page.getByText('Телефон подтверждён')).toBeVisible()
  await publish.click()

  await expect(page).toHaveURL('/map')
  expect((await service.state()).requests).toMatchObject([{ description: 'Машина не заводится' }])
})

test('whoever can’t be located gives the place by hand', async ({ openAs, service, allowErrors }) => {
  allowErrors(/500|404|API request failed/)
  await service.fault({ path: '/api/v1/app/request-config', status: 500 })
  const page = await openAs('anna', '/create-request')
  await expect(page.getByRole('heading', { name: 'Не удалось загрузить настройки заявок' })).toBeVisible()
  await page.getByRole('button', { name: 'Повторить' }).click()

  await next(page).click()
  await page.getByRole('textbox', { name: 'Опишите проблему' }).fill('Стою у обочины')
  const sums = { recommended_price: 1000, min_price: 900, max_price: 1100, base_price: 900 }
  const price = { problem_type: 'battery', ...sums, distance_km: 0, distance_price: 0 }
  const tellPrice = await service.fault({
    path: '/api/v1/smart/price-calculator',
    status: 200,
    body: { success: true, data: price },
    hold: true,
  })
  await next(page).click(afterALook)
  await expect(next(page)).toHaveAccessibleDescription('Укажите, где вы находитесь')

  await page.getByText('Укажите, где вы находитесь').click(afterALook)
  await expect(page.getByRole('textbox', { name: 'Адрес' })).toBeFocused()
  const publishMap = await service.fault({ path: '/assets/PickerMap-*.js', status: 404, times: 0 })
  await page.getByRole('button', { name: 'Выбрать точку на карте' }).click()
  const map = page.getByRole('region', { name: 'Карта для выбора места' })
  await expect(map.getByRole('heading')).toHaveText('Карту не удалось загрузить')
  await publishMap()
  await map.getByRole('button', { name: 'Повторить' }).click()
  const nearer = map.getByRole('button', { name: 'Приблизить' })
  await nearer.click()
  // A price that comes late marks a sum far above, and the page stays where it is.
  await tellPrice()
  await expect(page.getByRole('radio', { name: '1 000 ₽' })).toBeChecked()
  await expect(nearer).toBeInViewport()

  await page.getByRole('textbox', { name: 'Адрес' }).fill('улица Канта')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('textbox', { name: 'Широта' })).toHaveValue('54.706400')
  await next(page).click()
  await expect(page.getByText('Вручную: улица Канта, 1, Калининград, Россия')).toBeVisible()
  await page.getByRole('button', { name: 'Создать заявку' }).click(afterALook)

  await expect(page).toHaveURL('/map')
  expect((await service.state()).requests).toMatchObject([{ latitude: 54.7064, longitude: 20.5117 }])
})

test('a place that is only remembered is called a guess, and the address takes its place', async ({
  openAs,
}) => {
  const page = await openAs('anna', '/cases')
  await page.evaluate(() => {
    const anHourAgo = Date.now() - 3_600_000
    localStorage.geo_cache = JSON.stringify({ lat: 54.7, lon: 20.5, accuracy: 30, timestamp: anHourAgo })
  })
  await page.setViewportSize({ width: 320, height: 568 })
  await page.goto('/create-request')
  await fillIn(page)
  const warning = page.getByRole('button', { name: 'Это лишь примерное место' })
  await expect(warning).toBeInViewport({ ratio: 1 })
  await warning.click()
  await expect(page.getByRole('textbox', { name: 'Адрес' })).toBeFocused()
  await page.keyboard.type('улица Канта')
  await next(page).click()
  await expect(page.getByText('Вручную: улица Канта, 1')).toBeVisible()
})

test('there is something to choose from also on a phone on its side', async ({ openAs }) => {
  const page = await openAs('anna', '/create-request')
  await page.setViewportSize({ width: 667, height: 375 })
  await expect(page.getByRole('radio', { name: 'Закончилось топливо' })).toBeInViewport({ ratio: 1 })
})

test('templates leave the description in sight on a small phone, and each can be scrolled to', async ({
  openAs,
}) => {
  const page = await openAs('anna', '/create-request')
  await page.setViewportSize({ width: 320, height: 568 })
  await next(page).click()
  const description = (await page.getByRole('textbox', { name: 'Опишите проблему' }).boundingBox())!
  const button = (await next(page).boundingBox())!
  expect(description.y + description.height).toBeLessThan(button.y)

  const templates = page.getByRole('radio')
  await templates.first().press('End')
  await expect(templates.last()).toBeInViewport({ ratio: 1 })
  await templates.last().hover()
  await page.mouse.wheel(0, -2000)
  await expect(templates.first()).toBeInViewport({ ratio: 1 })
})

test('a double press leads only one step on, and asks for nothing there yet', async ({ openAs }) => {
  const page = await openAs('anna', '/create-request')
  await next(page).dblclick()
  const description = page.getByRole('textbox', { name: 'Опишите проблему' })
  await expect(description).toBeVisible()
  await expect(description).not.toBeFocused()
})
