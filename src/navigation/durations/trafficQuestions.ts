/** What the outside service for traffic answers for nothing. */
const [MOST_QUESTIONS, DAY_MS] = [25_000, 24 * 3600_000]

let count = 0
let since = Date.now()

export function hasTrafficQuestionsLeft() {
  if (Date.now() - since > DAY_MS) [count, since] = [0, Date.now()]
  return count < MOST_QUESTIONS
}

export function countTrafficQuestion() {
  count++
}
