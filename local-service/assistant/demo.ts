/*
 * Plants settings and past conversations for the demonstration people. Both parts look people up
 * in `state.users`, so the users must be planted first. Settings go through `storeChange` where a
 * person could have made the choice, while `entitled` is written straight into the map.
 */
import { randomUUID } from 'node:crypto'
import { ago, days, hours, idOf, type PersonKey } from '../demo'
import { find } from '../refusal'
import type { State } from '../state'
import { answerTo } from './answers'
import { settingsOf, storeChange, terms } from './settings'

/** People in every state that somebody's assistant can have. Anna and Sergey have never used it. */
export function plantAssistant(state: State) {
  const all = {
    assistantEnabled: true,
    voiceEnabled: true,
    historyEnabled: true,
    profileEnabled: true,
    contactsEnabled: true,
  }
  const change = (key: PersonKey, changes: Parameters<typeof storeChange>[2]) =>
    storeChange(state, settingsOf(state, find(state.users, idOf(key))), changes)

  change('igor', { switches: all, consentVersion: terms })
  // Her consent names a fixed version instead of `terms`, unlike the others here.
  change('olga', { switches: all, consentVersion: '2025-11' })
  change('dmitry', { switches: all, consentVersion: terms, liveVoiceConsent: terms })
  state.assistantSettings.set(idOf('pavel'), {
    ...settingsOf(state, find(state.users, idOf('pavel'))),
    entitled: false,
  })
  plantTurn(state, 'igor', 3 * days, 'Сел аккумулятор. Как прикурить от другой машины?')
  // Two days less three hours is 45 hours ago, after the turn above, so the turns are stored
  // oldest first.
  plantTurn(state, 'igor', 2 * days - 3 * hours, 'Что проверить перед дальней поездкой?')
}

function plantTurn(state: State, key: PersonKey, minutesAgo: number, question: string) {
  const user = find(state.users, idOf(key))
  // The answer comes from the assistant's own code, so planted turns follow any change to
  // `answerTo`.
  const answer = answerTo({ state, user, text: question, locale: 'ru' }).text
  const ids = { id: randomUUID(), request_id: `kv_${randomUUID()}`, attempt_id: randomUUID() }
  // Already acknowledged, as no client will confirm the delivery of a planted turn.
  const turn = { ...ids, user_id: user.id, acknowledged: true, created_at: ago(minutesAgo), question, answer }
  state.assistantTurns.set(turn.id, turn)
}
