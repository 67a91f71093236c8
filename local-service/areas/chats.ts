import type { Service } from '../service'
import { changes } from './chats/changes'
import { forwarding } from './chats/forwarding'
import { groups } from './chats/groups'
import { histories } from './chats/histories'
import { linkPreviews } from './chats/linkPreviews'
import { lists } from './chats/lists'
import { quickMessages } from './chats/quickMessages'
import { reading } from './chats/reading'
import { sending } from './chats/sending'
import { transcripts } from './chats/transcripts'
import { twoPeople } from './chats/twoPeople'
import { uploads } from './chats/uploads'

const ofAllKinds = [uploads, sending, histories, changes, reading, forwarding, lists, groups]
const ofTwoPeople = [twoPeople, transcripts, quickMessages, linkPreviews]

/** The chats. What people do in them over the socket is in `chats/live.ts`. */
export function chats(service: Service) {
  for (const part of [...ofAllKinds, ...ofTwoPeople]) part(service)
}
