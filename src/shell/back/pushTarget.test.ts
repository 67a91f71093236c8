import { expect, it } from 'vitest'
import { targetOfPush } from './pushTarget'

it.each([
  [{ type: 'new_message', request_id: 'r1', chat_id: 'c1' }, '/chat/r1'],
  [{ type: 'new_message', chat_id: 'c1' }, '/direct-chat/c1'],
  [{ type: 'new_message', chat_id: 'c1', url: '/map' }, '/map'],
  [{ type: 'new_message', click_action: '/map' }, undefined],
  [{ type: 'new_request' }, '/map'],
  [{ type: 'help_request_response', request_id: 'r1' }, '/responses/r1'],
  [{ type: 'help_request_response' }, '/my-requests'],
  [{ type: 'help_request_completed', request_id: 'r1' }, '/chat/r1'],
  [{ type: 'help_request_completed' }, '/my-requests'],
  [{ type: 'rating_request', request_id: 'r1' }, '/chat/r1'],
  [{ type: 'helper_arrived', request_id: 'r1' }, '/chat/r1'],
  [{ type: 'helper_arrived', request_id: 'r1', click_action: '/map' }, '/map'],
  [{ type: 'friend_accepted' }, '/friends'],
  [{ type: 'sos_alert', click_action: '/map' }, '/notifications'],
  [{ type: 'call_missed', chat_id: 'c1' }, '/notifications'],
  [{ type: 'level_up', click_action: '/profile' }, '/profile'],
  [{ type: 'level_up' }, undefined],
  [{}, undefined],
])('%o leads to %s', (data, target) => expect(targetOfPush(data)).toBe(target))
