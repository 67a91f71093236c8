import type { Service } from '../service'
import { groups } from './groups'
import { linkPreviews } from './linkPreviews'
import { lists } from './lists'
import { changes } from './messages/changes'
import { forwarding } from './messages/forwarding'
import { histories } from './messages/histories'
import { reading } from './messages/reading'
import { sending } from './messages/sending'
import { transcripts } from './messages/transcripts'
import { uploads } from './messages/uploads'
import { quickMessages } from './quickMessages'
import { twoPeople } from './twoPeople'

const ofAllKinds = [uploads, sending, histories, changes, reading, forwarding, lists, groups]
const ofTwoPeople = [twoPeople, transcripts, quickMessages, linkPreviews]

/** The chats. What people do in them over the socket is in `live.ts`. */
export function chats(service: Service) {
  for (const part of [...ofAllKinds, ...ofTwoPeople]) part(service)
}
