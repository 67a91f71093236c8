import type { Page } from '@playwright/test'
import type { PersonKey } from '../../../local-service/demo'
import { fillSignIn } from '../fillSignIn'
import { expect, test } from '../fixtures'
import { keptOnDevice } from '../keptOnDevice'
import { take } from '../requestSteps'
import type { TestService } from '../service'

const LOST = /ERR_|Failed to load resource/ // replies that never arrive
const STORY = 'На перекрёстке ударили в крыло.\nСтоим на аварийке'

const button = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true })
const press = (page: Page, name: string) => button(page, name).click()
const description = (page: Page) => page.getByLabel('Опишите ситуацию')
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true })
const alert = (page: Page, text: string) => page.getByRole('alert').filter({ hasText: text })
const leaveQuestion = (page: Page) => page.getByRole('dialog', { name: 'Покинуть редактирование?' })

const facts = { kind: 'tow', description: 'Съехал в кювет', city: null, vehicle: null, danger_status: 'no' }
const note = async (service: TestService, more: object = {}) =>
  (await take(service, 'anna', '/cases', { ...facts, ...more })).data.id
const edit = (service: TestService, id: string, more: object) =>
  take(service, 'anna', `/cases/${id}`, { ...facts, ...more }, 'PATCH')

async function writeNew(page: Page, text = STORY) {
  await page.getByRole('link', { name: 'Новый черновик' }).click()
  await description(page).fill(text)
}

test('what is written in a dead spot outlives the page, and is saved once, however often its answer is lost @desktop', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(LOST)
  let page = await openAs('anna', '/cases')
  const context = page.context()
  await writeNew(page)
  await page.getByRole('radio', { name: 'Да', exact: true }).click()
  await context.setOffline(true)
  await press(page, 'Сохранить черновик')
  await expect(alert(page, 'Ваш текст остаётся на этом экране')).toBeVisible()
  await page.getByLabel('Город').fill('Калининград')
  await context.setOffline(false)

  await page.close()
  page = await context.newPage()
  await page.goto('/cases')
  await expect(description(page)).toHaveValue(STORY)
  const answerAgain = await service.fault({ method: 'POST', path: '/api/v1/cases', run: true, cut: true })
  await press(page, 'Сохранить черновик')
  await expect(alert(page, 'Сохранение не подтверждено')).toBeVisible()
  await expect(description(page)).toBeDisabled()
  await answerAgain()

  await page.close()
  page = await context.newPage()
  await page.goto('/cases')
  await expect(description(page)).toBeDisabled()
  await press(page, 'Повторить сохранение')
  await expect(page.getByText('Черновик сохранён. Никому не отправлен.')).toBeVisible()
  await expect(heading(page, 'ДТП')).toBeVisible()

  expect((await service.state()).assistanceCases).toMatchObject([
    { description: STORY, city: 'Калининград', danger_status: 'yes', version: 1 },
  ])
  expect(await page.evaluate(() => Object.keys(localStorage).join())).not.toContain('kivrel:store:case')
})

test('a draft is its writer’s alone, and belongs to the tab in which it is written', async ({
  context,
  allowErrors,
}) => {
  allowErrors(/401/)
  const openFor = async (person: PersonKey) => {
    const page = await context.newPage()
    await page.goto('/login?redirect=/cases')
    await fillSignIn(page, person)
    await page.getByLabel('Запомнить меня').setChecked(false)
    await page.getByRole('button', { name: 'Войти', exact: true }).click()
    await expect(page).toHaveURL(/\/cases/)
    return page
  }
  const annas = await openFor('anna')
  await writeNew(annas)
  // A second tab, which the browser opens with the sign-in of the first.
  const opening = context.waitForEvent('page')
  await annas.evaluate(() => void open('/cases?edit=new'))
  const second = await opening
  await expect(description(second)).toHaveValue('')
  await description(second).fill('Кончился бензин')
  await annas.reload()
  await expect(description(annas)).toHaveValue(STORY)
  await second.reload()
  await expect(description(second)).toHaveValue('Кончился бензин')
  await second.close()
  await annas.close()

  const again = await openFor('anna')
  await expect(description(again)).toHaveValue(/На перекрёстке|Кончился бензин/)
  await again.close()

  const igors = await openFor('igor')
  await expect(heading(igors, 'Черновиков пока нет')).toBeVisible()
  await igors.getByRole('link', { name: 'Новый черновик' }).click()
  await expect(description(igors)).toHaveValue('')
  expect(await keptOnDevice(igors)).not.toMatch(/На перекрёстке|Кончился бензин/)
})

test('a change that another device has overtaken waits until its text is copied', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(LOST)
  const id = await note(service)
  const page = await openAs('anna', `/cases?case=${id}`)
  await press(page, 'Редактировать')
  await expect(page.getByText('Изменений для сохранения нет.')).toBeVisible()
  await description(page).fill('Съехал в кювет,\x02 колёса целы') // as it may be copied from a PDF

  // The lost reply was to this very change: nobody else has made version 2.
  const path = `/api/v1/cases/${id}`
  await service.fault({ method: 'PATCH', path, run: true, cut: true })
  await press(page, 'Сохранить черновик')
  await press(page, 'Повторить сохранение')
  await expect(page.getByText('Версия 2')).toBeVisible()
  await expect(page.getByText('Съехал в кювет, колёса целы').filter({ visible: true })).toBeVisible()

  await press(page, 'Редактировать')
  await description(page).fill('Съехал в кювет, жду эвакуатор')
  await edit(service, id, { description: 'Уже вытащили', expected_version: 2 })
  await press(page, 'Сохранить черновик')
  await expect(alert(page, 'На сервере уже другая версия')).toBeVisible()
  await expect(description(page)).toHaveValue('Съехал в кювет, жду эвакуатор')
  await press(page, 'Загрузить свежую версию')
  await leaveQuestion(page).getByRole('button', { name: 'Продолжить переход' }).click()
  await expect(page.getByText('Версия 3')).toBeVisible()
  await expect(page.getByText('Уже вытащили').filter({ visible: true })).toBeVisible()
})

test('whoever leaves unsaved words is asked first, and a sign-out takes them along', async ({
  openAs,
  service,
}) => {
  let page = await openAs('anna', '/profile')
  await page.getByRole('link', { name: 'ДТП и поломки' }).click()
  await page.getByRole('link', { name: 'Написать в поддержку' }).click()
  await expect(page).toHaveURL('/support')
  await page.goBack()
  await writeNew(page)
  await page.goForward()
  await leaveQuestion(page).getByRole('button', { name: 'Отмена' }).click()
  await expect(page).toHaveURL('/cases?edit=new')
  await page.goBack()
  await leaveQuestion(page).getByRole('button', { name: 'Отмена' }).click()
  await expect(description(page)).toHaveValue(STORY)
  await page.goBack()
  await leaveQuestion(page).getByRole('button', { name: 'Продолжить переход' }).click()
  await expect(page).toHaveURL('/cases')
  await page.goBack()
  await expect(page).toHaveURL('/profile')
  expect(await keptOnDevice(page)).not.toContain('На перекрёстке')

  await page.getByRole('link', { name: 'ДТП и поломки' }).click()
  await writeNew(page)
  const answer = await service.fault({ method: 'POST', path: '/api/v1/cases', run: true, hold: true })
  await press(page, 'Сохранить черновик')
  await press(page, 'К списку')
  await expect(leaveQuestion(page)).toContainText('сервер уже сохранил черновик')
  await answer()
  await expect(heading(page, 'ДТП')).toBeVisible()
  await expect(leaveQuestion(page)).toBeHidden()

  // Whoever goes all the same finds it in the list as soon as it is there.
  await press(page, 'К списку')
  await writeNew(page, 'Кончился бензин')
  const late = await service.fault({ method: 'POST', path: '/api/v1/cases', hold: true })
  await press(page, 'Сохранить черновик')
  await press(page, 'К списку')
  await leaveQuestion(page).getByRole('button', { name: 'Продолжить переход' }).click()
  await expect(page.getByRole('link', { name: 'Новый черновик' })).toBeVisible()
  await late()
  await page.getByRole('link', { name: 'Кончился бензин' }).click()

  await press(page, 'Редактировать')
  await description(page).fill('На перекрёстке ударили ещё раз')
  const context = page.context()
  await page.close()
  page = await context.newPage()
  const calls = page.waitForResponse('**/calls/active')
  await page.goto('/profile')
  expect(await keptOnDevice(page)).toContain('ещё раз')
  await calls // asked by itself, and refused once nobody is signed in
  await press(page, 'Выйти')
  await page.getByRole('dialog').getByRole('button', { name: 'Выйти' }).click()
  await expect(page).toHaveURL(/login|\/$/)
  await expect.poll(() => keptOnDevice(page)).not.toMatch(/ещё раз|Кончился бензин/)
})

test('a draft that is gone already counts as deleted, and the twenty-first has to wait', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/404|422/)
  const id = await note(service)
  const page = await openAs('anna', `/cases?case=${id}`)
  await expect(heading(page, 'Нужен эвакуатор')).toBeVisible()
  await take(service, 'anna', `/cases/${id}`, { expected_version: 1 }, 'DELETE')
  await press(page, 'Ещё')
  await page.getByRole('menuitem', { name: 'Удалить черновик' }).click()
  await press(page, 'Удалить черновик')
  await expect(page.getByText('Черновик удалён.')).toBeVisible()
  await expect(heading(page, 'Черновиков пока нет')).toBeVisible()
  await page.goto(`/cases?case=${id}`)
  await expect(page.getByText('Черновик не найден или больше недоступен.')).toBeVisible()

  for (let number = 1; number <= 20; number++)
    await note(service, { description: `Черновик номер ${number}` })
  await writeNew(page)
  await press(page, 'Сохранить черновик')
  await expect(alert(page, 'Достигнут предел — 20 черновиков')).toBeVisible()
  await expect(description(page)).toHaveValue(STORY)
})
