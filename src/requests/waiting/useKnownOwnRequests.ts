import { definePerAccountState } from '@/accounts/header/definePerAccountState'
import type { HelpRequest } from '../helpRequest'

/** Those with which somebody waits for help. Over a slow line a screen begins with what the one before it knew. */
export const useKnownOwnRequests = definePerAccountState<HelpRequest[]>([])
