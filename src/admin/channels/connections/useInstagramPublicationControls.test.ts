import { expect, it } from 'vitest'
import { controlsToSave } from './useInstagramPublicationControls'

const held = {
  revision: 'none',
  paused: false,
  dailyLimit: 5,
  projectAiEnabled: true,
  newsAiEnabled: false,
  projectVideoAiEnabled: false,
  runtimeEnabled: true,
  projectAiSupported: true,
  newsAiSupported: true,
  projectVideoAiSupported: true,
  used: 0,
  remaining: 5,
}
const always = { revision: 'none', paused: false, dailyLimit: 5 }

it.each([
  ['the pause', {}, { paused: true }, { paused: true }],
  ['news beside the project', {}, { newsAiEnabled: true }, { projectAiEnabled: true, newsAiEnabled: true }],
  [
    'everything off at once',
    { newsAiEnabled: true },
    { projectAiEnabled: false, newsAiEnabled: true },
    { projectAiEnabled: false },
  ],
])('a permission is sent only when it changes: %s', (_, before, after, sent) => {
  const controls = { ...held, ...before }
  expect(controlsToSave({ ...controls, ...after }, controls)).toEqual({ ...always, ...sent })
})
