import { dial, hangUp, hearsTheOther, isOver, key, test } from './callSteps'

test('somebody calls, both hear each other, and afterwards nothing listens any more', async ({
  anna,
  igor,
}) => {
  await dial(anna, 'igor')
  await key(igor, 'Ответить на').click()
  for (const page of [anna, igor]) await hearsTheOther(page)

  await hangUp(igor)
  await isOver(anna, igor)
})
