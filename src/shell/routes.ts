import type { RouteComponent, RouteRecordRaw } from 'vue-router'
import NotReadyView from './NotReadyView.vue'

declare module 'vue-router' {
  interface RouteMeta {
    /** Only for people who have signed in; false says expressly that anybody may come. */
    requiresAuth?: boolean
    /** Only for administrators, who sign in on their own. */
    requiresAdmin?: boolean
    requiresSuperAdmin?: boolean
    /** The way to everything else stands above the screen. */
    hasHeader?: boolean
    /** Keeps search engines away. */
    noindex?: boolean
  }
}

/** Loaded when somebody first goes there. */
type Screen = () => Promise<RouteComponent>

const NotFoundView: Screen = () => import('./NotFoundView.vue')

/** Stands in for the screens that are still to come; here it costs the first visitor no further request. */
const notReady: Screen = () => Promise.resolve(NotReadyView)

const HomeView = notReady
const DashboardView = notReady

const LoginView: Screen = () => import('@/accounts/entry/LoginView.vue')
const RegisterView: Screen = () => import('@/accounts/entry/RegisterView.vue')
const ForgotPasswordView: Screen = () => import('@/accounts/entry/ForgotPasswordView.vue')
const ResetPasswordView: Screen = () => import('@/accounts/entry/ResetPasswordView.vue')
const EmailVerifiedView: Screen = () => import('@/accounts/emailVerification/EmailVerifiedView.vue')
const LegalView: Screen = () => import('@/accounts/legal/LegalView.vue')
const DeleteAccountView: Screen = () => import('@/accounts/deletion/DeleteAccountView.vue')

const CreateRequestView: Screen = () => import('@/requests/create/CreateRequestView.vue')
const MyRequestsView: Screen = () => import('@/requests/mine/MyRequestsView.vue')
const MyHelpersView: Screen = () => import('@/requests/history/MyHelpersView.vue')
const LeaderboardView: Screen = () => import('@/requests/leaderboard/LeaderboardView.vue')
const MyResponsesView: Screen = () => import('@/requests/helping/MyResponsesView.vue')
const ResponsesView: Screen = () => import('@/requests/responses/ResponsesView.vue')

const MapView: Screen = () => import('@/map/MapView.vue')

const GlobalChatView = notReady
const MyChatsView = notReady
const UnifiedChatView: Screen = () => import('@/chat/UnifiedChatView.vue')
const CityChatsView = notReady
const MessagesView = notReady

const ProfileView: Screen = () => import('@/profile/ProfileView.vue')
const FriendsView = notReady
const InviteView = notReady
const PublicProfileView = notReady
const FavoritesView = notReady
const NotificationsView = notReady
const SupportView = notReady

const AssistanceCasesView = notReady

const SystemDiagnostics = notReady
const VehicleDiagView = notReady
const AdminLogin = notReady
const AdminDashboard = notReady
const ErrorLogView = notReady
const BackupView = notReady
const AdminLogsView = notReady
const AdminWorkJournalView = notReady
const AdminAnalyticsView = notReady
const AdminFingerprintMap = notReady
const AdminUsersView = notReady
const AdminArticlesView = notReady
const AdminChannelsView = notReady
const AdminBlocksView = notReady
const AdminRequestsView = notReady
const AdminSettingsView = notReady
const AdminBulkOperations = notReady
const AdminChatModeration = notReady
const AdminFinance = notReady
const AdminNotifications = notReady
const AdminRoles = notReady
const AdminMcpView = notReady
const AdminReportsView = notReady
const AdminSupportView = notReady
const AdminAssistantView = notReady
const AdminCallStatsView = notReady

const anyone = { requiresAuth: false }
const user = { requiresAuth: true, hasHeader: true }
const admin = { requiresAdmin: true }
const superAdmin = { requiresAdmin: true, requiresSuperAdmin: true }

/** Notifications, links in letters and other programs know these addresses and names: none may change. */
// prettier-ignore
export const routes: RouteRecordRaw[] = [
  { path: '/', name: 'home', component: HomeView },
  { path: '/global-chat', name: 'global-chat', component: GlobalChatView, meta: user },
  { path: '/diagnostics', name: 'diagnostics', component: SystemDiagnostics, meta: admin },
  { path: '/vehicle', name: 'vehicle-diag', component: VehicleDiagView, meta: admin },
  { path: '/admin/login', name: 'admin-login', component: AdminLogin },
  { path: '/admin', redirect: '/admin/dashboard' },
  { path: '/admin/dashboard', name: 'admin-dashboard', component: AdminDashboard, meta: admin },
  { path: '/admin/system', name: 'admin-system', redirect: '/diagnostics', meta: admin },
  { path: '/admin/super', redirect: '/admin/system' },
  { path: '/admin/errors', name: 'admin-errors', component: ErrorLogView, meta: admin },
  { path: '/admin/backups', name: 'admin-backups', component: BackupView, meta: admin },
  { path: '/admin/logs', name: 'admin-logs', component: AdminLogsView, meta: admin },
  { path: '/admin/work-journal', name: 'admin-work-journal', component: AdminWorkJournalView, meta: admin },
  { path: '/admin/analytics', name: 'admin-analytics', component: AdminAnalyticsView, meta: admin },
  { path: '/admin/fingerprint-map', name: 'admin-fingerprint-map', component: AdminFingerprintMap, meta: admin },
  { path: '/admin/users', name: 'admin-users', component: AdminUsersView, meta: admin },
  { path: '/admin/articles', name: 'admin-articles', component: AdminArticlesView, meta: admin },
  { path: '/admin/channels', name: 'admin-channels', component: AdminChannelsView, meta: admin },
  { path: '/admin/blocks', name: 'admin-blocks', component: AdminBlocksView, meta: admin },
  { path: '/login', name: 'login', component: LoginView },
  { path: '/register', name: 'register', component: RegisterView },
  { path: '/forgot-password', name: 'forgot-password', component: ForgotPasswordView },
  { path: '/reset-password', name: 'reset-password', component: ResetPasswordView },
  { path: '/email-verified', name: 'email-verified', component: EmailVerifiedView },
  { path: '/app/verified', name: 'app-verified', redirect: '/profile' },
  { path: '/map', name: 'map', component: MapView, meta: user },
  { path: '/dashboard', name: 'dashboard', component: DashboardView, meta: user },
  { path: '/create-request', name: 'create-request', component: CreateRequestView, meta: user },
  { path: '/my-requests', name: 'my-requests', component: MyRequestsView, meta: user },
  { path: '/my-helps', name: 'my-helps', component: MyHelpersView, meta: user },
  { path: '/leaderboard', name: 'leaderboard', component: LeaderboardView, meta: user },
  { path: '/my-responses', name: 'my-responses', component: MyResponsesView, meta: user },
  { path: '/chats', redirect: '/my-chats' },
  { path: '/my-chats', name: 'my-chats', component: MyChatsView, meta: user },
  { path: '/responses/:requestId', name: 'responses', component: ResponsesView, meta: user },
  { path: '/chat/:requestId', name: 'chat', component: UnifiedChatView, props: { chatType: 'request' }, meta: user },
  { path: '/profile', name: 'profile', component: ProfileView, meta: user },
  { path: '/friends', name: 'friends', component: FriendsView, meta: user },
  { path: '/invite', name: 'invite', component: InviteView, meta: user },
  { path: '/city-chats', name: 'city-chats', component: CityChatsView, meta: user },
  { path: '/user/:id', name: 'public-profile', component: PublicProfileView, meta: user },
  { path: '/direct-chat/:chatId', name: 'direct-chat', component: UnifiedChatView, props: { chatType: 'direct' }, meta: user },
  { path: '/messages', name: 'messages', component: MessagesView, meta: user },
  { path: '/favorites', name: 'favorites', component: FavoritesView, meta: user },
  { path: '/notifications', name: 'notifications', component: NotificationsView, meta: user },
  { path: '/support', name: 'support', component: SupportView, meta: user },
  { path: '/cases', name: 'assistance-cases', component: AssistanceCasesView, meta: user },
  { path: '/admin/terminal', redirect: '/diagnostics', meta: admin },
  { path: '/admin/requests', name: 'admin-requests', component: AdminRequestsView, meta: admin },
  { path: '/admin/settings', name: 'admin-settings', component: AdminSettingsView, meta: admin },
  { path: '/admin/bulk', name: 'admin-bulk', component: AdminBulkOperations, meta: admin },
  { path: '/admin/chats-moderation', name: 'admin-chats-moderation', component: AdminChatModeration, meta: admin },
  { path: '/admin/finance', name: 'admin-finance', component: AdminFinance, meta: admin },
  { path: '/admin/notifications', name: 'admin-notifications', component: AdminNotifications, meta: admin },
  { path: '/admin/roles', name: 'admin-roles', component: AdminRoles, meta: superAdmin },
  { path: '/admin/mcp', name: 'admin-mcp', component: AdminMcpView, meta: superAdmin },
  { path: '/admin/reports', name: 'admin-reports', component: AdminReportsView, meta: admin },
  { path: '/admin/support', name: 'admin-support', component: AdminSupportView, meta: admin },
  { path: '/admin/assistant', name: 'admin-assistant', component: AdminAssistantView, meta: admin },
  { path: '/admin/call-stats', name: 'admin-call-stats', component: AdminCallStatsView, meta: admin },
  { path: '/legal', name: 'legal', component: LegalView, meta: anyone },
  { path: '/delete-account', name: 'delete-account', component: DeleteAccountView, alias: '/account-deletion', meta: anyone },
  { path: '/:pathMatch(.*)*', name: 'not-found', component: NotFoundView },
]
