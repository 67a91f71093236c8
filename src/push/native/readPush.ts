import { asRecord, parseJson } from '@/lib/unknown'
import type { DeliveredNotification } from '@/phone/pushPlugin'
import type { PushMessageData } from '@/shell/back/pushTarget'

/** What the service has sent with a notification of the phone. */
export const readPush = ({ data }: DeliveredNotification): PushMessageData =>
  asRecord(typeof data === 'string' ? parseJson(data) : data)
