const summary = { kind: 'summary', executionPolicy: 'read-only' } as const
const draft = { kind: 'draft', executionPolicy: 'draft-only' } as const
const ofPeople = { requiredPermission: 'user_management' } as const

/** What the assistant can be asked for, with which right, and whose counters it is made from. */
export const DESIGNS = {
  'admin.dashboard.summarize': {
    ...summary,
    requiredPermission: 'system_diagnostics',
    contextOwner: 'admin-dashboard',
  },
  'admin.requests.summarize': { ...summary, ...ofPeople, contextOwner: 'admin-requests' },
  'admin.reports.summarize': { ...summary, ...ofPeople, contextOwner: 'admin-reports' },
  'admin.support.summarize': { ...summary, ...ofPeople, contextOwner: 'support-ticket' },
  'admin.support.draft_reply': { ...draft, ...ofPeople, contextOwner: 'support-ticket' },
  'admin.notifications.create_draft': { ...draft, ...ofPeople, contextOwner: 'admin-notifications' },
} as const

export type DesignId = keyof typeof DESIGNS
export const DESIGN_IDS = Object.keys(DESIGNS) as DesignId[]
export type ContextOwner = (typeof DESIGNS)[DesignId]['contextOwner']

/** Where the counters are; of notifications there are none yet. */
export const CONTEXT_PATHS = {
  'admin-dashboard': 'dashboard',
  'admin-requests': 'requests',
  'admin-reports': 'reports',
  'support-ticket': 'support',
  'admin-notifications': null,
} as const satisfies Record<ContextOwner, string | null>
