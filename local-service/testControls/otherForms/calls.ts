/*
 * Moves `iceServers` into `data` where calls are set up, and wraps or unwraps the other call
 * replies.
 */
import { bare, inData, without, wrapped, type Forms } from './forms'

export const callsForms: Forms = {
  'GET /chats/help-request/*': [bare, without('participants')],
  'GET /calls/ice-servers': [inData('iceServers')],
  'POST /calls/initiate': [inData('iceServers')],
  'POST /calls/*/accept': [inData('iceServers')],
  'GET /calls/active': [wrapped],
}
