/*
 * Leaves a drive open for twelve hours and then lets both its people go on: Anna asks anew and
 * gets an offer, Igor helps Olga. Times are written straight into the service's state, and the
 * pages are then read for what they say. The drive must be old before the first page opens, for
 * its age is what that page is asked for first.
 */
import { connected } from './connected'
import { expect, test } from './fixtures'
import { guidance } from './map/mapSteps'
import { askForHelp, findHelper, offerHelp, take } from './requestSteps'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.72, longitude: 20.51, accuracy: 12 } })

test('a drive of last night that nobody has ended hides nobody’s help today', async ({ openAs, service }) => {
  const { requestId, responseId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  // 12 × 3,600,000 ms is twelve hours, which the pages word as “12 часов назад”. The route is
  // started in the usual way first, and only its time is moved.
  const en_route_started_at = new Date(Date.now() - 12 * 3_600_000).toISOString()
  await service.change('requests', requestId, { en_route_started_at })

  const anna = await openAs('anna', '/map')
  const own = anna.getByRole('link', { name: 'Ваша заявка' })
  await expect(own).toContainText('Помощник в пути · 12 часов назад')
  await connected(service, 'anna')
  await offerHelp(service, 'sergey', await askForHelp(service, 'anna'))
  await expect(own).toContainText('1 отклик')

  const igor = await openAs('igor', '/map')
  await connected(service, 'igor')
  await expect(igor.getByRole('link', { name: 'Анна Соколова' })).toContainText('12 часов назад')
  const olgas = await askForHelp(service, 'olga')
  await igor.getByRole('alertdialog').getByRole('button', { name: 'Принять' }).click()
  // The three are the first helper's, Sergey's and now Igor's for Olga. The click may return
  // before the service has the last one, and looking it up too early would find nothing.
  await expect.poll(async () => (await service.state()).responses.length).toBe(3)
  const { id } = (await service.state()).responses.find(({ help_request_id }) => help_request_id === olgas)!
  await take(service, 'olga', `/responses/${id}/accept`)
  await igor
    .getByRole('dialog', { name: 'Ваш отклик принят!' })
    .getByRole('button', { name: 'Позже' })
    .click()
  await expect(igor.getByRole('link', { name: 'Ольга Литвин' })).toBeVisible()

  await igor.goto(`/my-responses?response=${responseId}`)
  await anna.goto(`/my-requests?request=${requestId}`)
  for (const page of [igor, anna]) {
    const board = page.getByRole('main').locator('.board')
    await expect(board).toContainText('12 часов назад')
    await expect(board.locator('.board-word'), 'nothing large says that somebody drives').toBeHidden()
  }
  await expect(igor.getByRole('button', { name: 'Я прибыл' })).not.toHaveClass(/button-main/)

  await service.change('requests', olgas, { updated_at: en_route_started_at })
  await igor.goto('/map?lat=54.71&lng=20.51&nav=1')
  // A check for hidden also passes while an element isn't there yet, so the guidance has to be up
  // before the link is looked for.
  await expect(guidance(igor)).toContainText(/\d мин/)
  await expect(igor.getByRole('link', { name: 'Ольга Литвин' }), 'on another way').toBeHidden()
})
