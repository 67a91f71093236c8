import { connected } from '../connected'
import { expect, test } from '../fixtures'
import { heardNotes } from '../heardNotes'
import { take } from '../requestSteps'
import { chatOf } from './chatSteps'

test('a chat that was muted on another device is silent on this one', async ({ page, service, signIn }) => {
  await service.reset('demo')
  await signIn(page, 'anna')
  await page.goto('/favorites')
  await connected(service, 'anna')
  const notes = await heardNotes(page)
  const unread = page.getByRole('button', { name: 'Общение' })
  const say = async (person: 'dmitry' | 'igor') =>
    take(service, person, `/chats/${await chatOf(service, 'anna', person)}/messages`, { content: 'Привет!' })

  await expect(unread).toContainText('3')
  await say('dmitry')
  await expect(unread).toContainText('4')
  await say('igor')
  await expect.poll(notes, 'the sound of a message, and no other beside it').toEqual([880, 1047])
})
