import { hangUp, isOver, talk, test } from './callSteps'

test('somebody calls, both hear each other, and afterwards nothing listens any more', async ({
  anna,
  igor,
}) => {
  await talk(anna, igor)

  await hangUp(igor)
  await isOver(anna, igor)
})
