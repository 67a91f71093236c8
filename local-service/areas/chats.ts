import type { Service } from '../service'
import { changes } from './chats/changes'
import { forwarding } from './chats/forwarding'
import { histories } from './chats/histories'
import { linkPreviews } from './chats/linkPreviews'
import { lists } from './chats/lists'
import { quickMessages } from './chats/quickMessages'
import { reading } from './chats/reading'
import { sending } from './chats/sending'
import { transcripts } from './chats/transcripts'
import { twoPeople } from './chats/twoPeople'
import { uploads } from './chats/uploads'

/** The chats. All kinds share one way of writing, reading and changing; what people do live is in `chats/live.ts`. */
export function chats(service: Service) {
  for (const part of [
    uploads,
    sending,
    histories,
    changes,
    reading,
    forwarding,
    lists,
    twoPeople,
    transcripts,
    quickMessages,
    linkPreviews,
  ])
    part(service)
}
