import { answerOf, ask, assistantDialog } from '../assistantSteps'
import { press } from '../daySteps'
import { expect, test } from '../fixtures'
import { take } from '../requestSteps'

test('a newcomer confirms their address, reads their news and asks the assistant, whichever way the service words its replies', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/401/) // until the sign-in is renewed
  await service.reset('demo')
  await service.answerOtherwise()
  await page.goto('/register')
  const typed = {
    'Ваше имя': 'Вера',
    Телефон: '89005551234',
    Email: 'vera@kivrel.example',
    Пароль: 'дорога2026',
  }
  for (const [name, text] of Object.entries(typed)) await page.getByLabel(name, { exact: true }).fill(text)
  await page.getByRole('switch').click()
  await press(page, 'Создать аккаунт')
  await expect(page.getByRole('button', { name: /Как прикурить машину/ })).toBeVisible()

  const { mails, users } = await service.state()
  const { id } = users.find(({ email }) => email === typed.Email)!
  await page.goto(`/email-verified?token=${mails.at(-1)!.token}`)
  await expect(page.getByRole('heading', { name: 'Email подтверждён' })).toBeVisible()

  await take(service, 'igor', '/friends/request', { friend_id: id })
  await service.tokens('expire')
  await page.goto('/notifications')
  await expect(page.getByRole('heading', { name: 'Сегодня' })).toBeVisible()
  await press(page, 'Прочитать все')
  await expect(page.getByText('Все прочитаны')).toBeVisible()

  await service.assistantAnswers(id as 'anna', { proposals: ['chat.send_message'] })
  await page.goto('/profile#assistant')
  await press(page, 'Разрешить всё')
  await page
    .getByRole('dialog', { name: 'Разрешить всё' })
    .getByRole('button', { name: 'Разрешить всё' })
    .click()
  await expect(assistantDialog(page)).toBeVisible()
  await ask(page, 'Что дальше?')
  await expect(answerOf(page)).toBeVisible()
  await press(page, 'Отправить')
  await expect(page.getByText(/^Получатель: /)).toBeVisible()
})
