import type { Page } from '@playwright/test'

/** The notes of all sounds that the page makes from now on, by their frequencies. */
export async function heardNotes(page: Page) {
  // A first touch, without which browsers are silent.
  await page.getByRole('heading', { level: 1 }).click()
  const notes = await page.evaluateHandle(() => {
    const heard: number[] = []
    const { start } = OscillatorNode.prototype
    OscillatorNode.prototype.start = function (when) {
      heard.push(this.frequency.value)
      start.call(this, when)
    }
    return heard
  })
  return () => notes.jsonValue()
}
