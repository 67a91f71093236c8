import { expect, test } from '../fixtures'

test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 54.713, longitude: 20.506, accuracy: 8 },
})

test('somebody finds a place by a misspelt name in the other alphabet, and the ways there', async ({
  openAs,
}) => {
  const igor = await openAs('igor', '/map')
  await igor.getByRole('button', { name: 'Навигатор: куда поедем?' }).click()
  const address = igor.getByLabel('Адрес или место')

  await address.fill('Париж')
  await expect(igor.getByRole('heading', { name: 'Ничего не найдено' })).toBeVisible()
  await address.fill('sovetzky 43')
  await expect(igor.getByRole('button', { name: 'Советский проспект, 43' })).toBeVisible()
  await address.press('Enter')

  await expect(igor.getByRole('heading', { name: 'Советский проспект, 43' })).toBeVisible()
  await expect(igor.getByRole('radio', { name: /3,1 км/ })).toHaveCount(3)
  await expect(igor.getByRole('button', { name: 'Поехали' })).toBeEnabled()
})

test('over a slow line the navigator says that it is on its way', async ({ openAs, service }) => {
  const igor = await openAs('igor', '/map')
  const arrive = await service.fault({ path: '/assets/NavigatorPanelV3-*.js', hold: true })
  await igor.getByRole('button', { name: 'Навигатор: куда поедем?' }).click()
  const news = igor.getByText('Навигатор загружается…')
  await expect(news).toBeVisible()
  await arrive()
  await expect(igor.getByLabel('Адрес или место')).toBeVisible()
  await expect(news).toBeHidden()
})
