/*
 * Checks that the analytics pages show only figures that belong to what was asked for. Replies are
 * held, failed or swapped for those of another campaign, and the heading or panel has to tell the
 * right thing each time. One more test looks at how the chart of a long period scrolls.
 */
import type { Page } from '@playwright/test'
import { ago, days } from '../../../local-service/demo'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

const report = { path: '/api/v1/admin/analytics' }
const choose = (page: Page, name: string) => page.getByRole('radio', { name }).click()
const period = (page: Page) => page.getByRole('heading', { name: /^Последние/ })

test('a period that was left while it loads never shows up, and a failed refresh keeps the report', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/503/)
  await signInAdmin(page, service, 'kirill')
  // Keeps back the report of the period the page opens with, so that it can arrive after another
  // one was chosen.
  const release = await service.fault({ ...report, hold: true })
  await page.goto('/admin/analytics')
  await expect(page.getByRole('heading', { name: 'Собираем согласованный снимок' })).toBeVisible()
  await choose(page, '7 дней')
  await expect(period(page)).toHaveText('Последние 7 дней')
  // The older answer comes in last. The heading is looked at again further down and must still say
  // 7 days.
  await release()

  // Refreshing the same period may fail without harm, since the report on the page is still about
  // that period.
  await service.fault({ ...report, status: 503, body: { success: false } })
  await page.getByRole('button', { name: 'Обновить' }).click()
  await expect(page.getByText('Сервис аналитики временно недоступен')).toBeVisible()
  await expect(period(page)).toHaveText('Последние 7 дней')

  // This time the period changes as well. The report for 7 days would be wrong under 90, so it has
  // to go, and only another try brings one.
  await service.fault({ ...report, status: 503, body: { success: false } })
  await choose(page, '90 дней')
  await expect(page.getByText('Сервис аналитики временно недоступен')).toBeVisible()
  await expect(period(page)).toBeHidden()
  await page.getByRole('button', { name: 'Повторить' }).click()
  await expect(period(page)).toHaveText('Последние 90 дней')
})

test('a long period opens at its newest day, and the keys lead back', async ({ page, service }) => {
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/analytics')
  await choose(page, '90 дней')
  const chart = page.getByRole('list', { name: 'Заявки по дням' })
  // One more than the 90 days: a span that starts and ends in the middle of a day touches 91
  // dates.
  await expect(chart.getByRole('listitem')).toHaveCount(91)
  // Brings the chart itself into view. That its last day is visible then shows that it has opened
  // at its right end.
  await chart.evaluate(element => element.scrollIntoView())
  await expect(chart.getByRole('listitem').last()).toBeInViewport()
  // The arrow keys only scroll the chart while it has the focus.
  await chart.focus()
  const left = () => chart.evaluate(element => element.scrollLeft)
  const end = await left()
  await page.keyboard.press('ArrowLeft')
  await expect.poll(left).toBeLessThan(end)
})

test('what became of a campaign is only told when the answer is about it', async ({ page, service }) => {
  await signInAdmin(page, service)
  await page.goto('/admin/analytics')
  const panel = page.getByRole('region', { name: 'Результат кампании' })
  // The campaign begins with a blank, which has to be refused by the form and pointed out in its
  // field.
  const fields = {
    'Источник · utm_source': 'yandex',
    'Канал · utm_medium': 'cpc',
    'Кампания · utm_campaign': ' winter-help',
    'Начало отбора, UTC': ago(300 * days),
  }
  for (const [name, value] of Object.entries(fields)) await panel.getByLabel(name).fill(value)
  const ask = () => panel.getByRole('button', { name: 'Получить отчёт' }).click()
  await ask()
  const campaign = panel.getByLabel('Кампания · utm_campaign')
  await expect(campaign).toBeFocused()
  await expect(panel.getByText('Пробелы по краям значений не допускаются')).toBeVisible()

  await campaign.fill('winter-help')
  const asked = /cohort_campaign=winter-help/
  const another = (url: string) => url.replace('winter-help', 'summer-help')
  // Asks the service about summer-help and hands that answer to a page that wanted winter-help.
  // The reply is well formed, so only comparing the campaign can give it away.
  await page.route(asked, async route =>
    route.fulfill({ response: await route.fetch({ url: another(route.request().url()) }) }),
  )
  await ask()
  await expect(panel.getByText('Результат кампании не подтверждён')).toBeVisible()

  // The same pattern as before takes the detour away, and the same question now gets its own
  // answer.
  await page.unroute(asked)
  await ask()
  await expect(panel.getByText('2 Зарегистрировались')).toBeVisible()
  await expect(panel.getByText('Результат кампании не подтверждён')).toBeHidden()
})
