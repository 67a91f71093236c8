/** A question and its answer, by the reservation that the answer was sent under. */
export interface AssistantTurn {
  id: string
  user_id: string
  request_id: string
  attempt_id: string
  acknowledged: boolean
  created_at: string
  /** Null unless they are kept. */
  question: string | null
  answer: string | null
}
