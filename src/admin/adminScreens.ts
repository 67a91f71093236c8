/*
 * Connects a screen's name to the component behind it and loads that component's code at the
 * moment it is asked for. A caller gives loadAdminScreen a name; it runs the matching loader,
 * waits for the module, takes its default export and passes that through remountPerSignIn. Reading
 * the table loads nothing, since the imports sit inside functions.
 */
import { remountPerSignIn } from './frame/remountPerSignIn'

/**
 * The keys double as the type of name that loadAdminScreen takes, so removing or renaming one
 * breaks its callers at compile time. A module listed here has to export its component as default.
 * The paths stay literal so that the bundler can split the code by screen, and a failed import
 * rejects the promise that the caller holds.
 */
export const adminScreenLoaders = {
  SystemDiagnostics: () => import('./system/diagnostics/SystemDiagnostics.vue'),
  VehicleDiagView: () => import('./system/vehicle/VehicleDiagView.vue'),
  AdminDashboard: () => import('./dashboard/AdminDashboard.vue'),
  ErrorLogView: () => import('./system/errors/ErrorLogView.vue'),
  BackupView: () => import('./system/backups/BackupView.vue'),
  AdminLogsView: () => import('./system/logs/AdminLogsView.vue'),
  AdminWorkJournalView: () => import('./system/workJournal/AdminWorkJournalView.vue'),
  AdminAnalyticsView: () => import('./analytics/AdminAnalyticsView.vue'),
  AdminFingerprintMap: () => import('./system/radioMap/AdminFingerprintMap.vue'),
  AdminUsersView: () => import('./people/users/AdminUsersView.vue'),
  AdminArticlesView: () => import('./articles/AdminArticlesView.vue'),
  AdminChannelsView: () => import('./channels/AdminChannelsView.vue'),
  AdminBlocksView: () => import('./blocks/AdminBlocksView.vue'),
  AdminRequestsView: () => import('./people/requests/AdminRequestsView.vue'),
  AdminSettingsView: () => import('./settings/AdminSettingsView.vue'),
  AdminBulkOperations: () => import('./people/bulk/AdminBulkOperations.vue'),
  AdminChatModeration: () => import('./people/chats/AdminChatModeration.vue'),
  AdminFinance: () => import('./system/finance/AdminFinance.vue'),
  AdminNotifications: () => import('./broadcast/AdminNotifications.vue'),
  AdminRoles: () => import('./system/administrators/AdminRoles.vue'),
  AdminMcpView: () => import('./mcp/AdminMcpView.vue'),
  AdminReportsView: () => import('./people/reports/AdminReportsView.vue'),
  AdminSupportView: () => import('./people/support/AdminSupportView.vue'),
  AdminAssistantView: () => import('./assistant/AdminAssistantView.vue'),
  AdminCallStatsView: () => import('./people/calls/AdminCallStatsView.vue'),
}

/** Each is made anew for every sign-in of an administrator. */
export const loadAdminScreen = async (name: keyof typeof adminScreenLoaders) =>
  remountPerSignIn((await adminScreenLoaders[name]()).default)
