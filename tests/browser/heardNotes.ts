import type { Page } from '@playwright/test'

/** The notes of all sounds that the page makes from now on, by their frequencies. */
export async function heardNotes(page: Page) {
  // A first touch, without which browsers are silent.
  await page.getByRole('heading', { level: 1 }).click()
  const heard = await page.evaluateHandle(() => {
    const heard = { notes: [] as number[], isOpen: () => false }
    const { start } = OscillatorNode.prototype
    OscillatorNode.prototype.start = function (when) {
      heard.notes.push(this.frequency.value)
      heard.isOpen = () => this.context.state === 'running'
      start.call(this, when)
    }
    return heard
  })
  return Object.assign(() => heard.evaluate(({ notes }) => notes), {
    /** Whether the rest of a sound could still be heard. */
    isLoudspeakerOpen: () => heard.evaluate(({ isOpen }) => isOpen()),
  })
}
