import type { RouteComponent, RouteMeta, RouteRecordRaw } from 'vue-router'

declare module 'vue-router' {
  /** What the application knows of each screen. `admin/access` adds what the administrators' screens ask for. */
  interface RouteMeta {
    /** Only for people who have signed in; false says expressly that anybody may come. */
    requiresAuth?: boolean
    /** Only for administrators, who sign in on their own. */
    requiresAdmin?: boolean
    /** Keeps search engines away. */
    noindex?: boolean

    /** The way to everything else stands above the screen. */
    hasHeader?: boolean
    /** On phones the screen has a header of its own. */
    hasPhoneHeader?: boolean
    /** Dark at the top in either theme. */
    isDark?: boolean
    /** Here one's own words stand where the bottom navigation would be. */
    isConversation?: boolean
    /** It reaches behind the bottom navigation, where other screens end above it. */
    fillsWindow?: boolean
    /** The entry of the bottom navigation that leads here. */
    tab?: 'home' | 'map' | 'chats' | 'profile'
    /** The button for a quick call for help would be in the way. */
    hidesQuickSos?: boolean

    /** Its place among the main screens, which lie side by side. */
    place?: number
    /** Where back leads those who came from outside; it's the dashboard where nothing else is said. */
    parent?: string
    /** Whoever has signed in doesn't want to come back to it. */
    isEntrance?: boolean
    /** From here a second press on back leaves the application. */
    isTop?: boolean
  }
}

/** Loaded when somebody first goes there. */
type Screen = () => Promise<RouteComponent>

const NotFoundView: Screen = () => import('./NotFoundView.vue')

/** Where the files of the administration lie is told only to those who go there. */
const administration = () => import('@/admin/adminScreens')
const forAdmins =
  (name: keyof Awaited<ReturnType<typeof administration>>['adminScreenLoaders']): Screen =>
  async () =>
    (await administration()).loadAdminScreen(name)

const HomeView: Screen = () => import('@/home/landing/HomeView.vue')
const DashboardView: Screen = () => import('@/home/dashboard/DashboardView.vue')

const LoginView: Screen = () => import('@/accounts/entry/LoginView.vue')
const RegisterView: Screen = () => import('@/accounts/entry/RegisterView.vue')
const ForgotPasswordView: Screen = () => import('@/accounts/entry/ForgotPasswordView.vue')
const ResetPasswordView: Screen = () => import('@/accounts/entry/ResetPasswordView.vue')
const EmailVerifiedView: Screen = () => import('@/accounts/emailVerification/EmailVerifiedView.vue')
const LegalView: Screen = () => import('@/accounts/legal/LegalView.vue')
const DeleteAccountView: Screen = () => import('@/accounts/deletion/DeleteAccountView.vue')

const CreateRequestView: Screen = () => import('@/requests/create/CreateRequestView.vue')
const MyRequestsView: Screen = () => import('@/requests/mine/MyRequestsView.vue')
const MyHelpsView: Screen = () => import('@/requests/history/MyHelpsView.vue')
const LeaderboardView: Screen = () => import('@/requests/leaderboard/LeaderboardView.vue')
const MyResponsesView: Screen = () => import('@/requests/helping/MyResponsesView.vue')
const ResponsesView: Screen = () => import('@/requests/responses/ResponsesView.vue')

const MapView: Screen = () => import('@/map/MapView.vue')

const GlobalChatView: Screen = () => import('@/chat/group/global/GlobalChatView.vue')
const MyChatsView: Screen = () => import('@/chat/lists/hub/MyChatsView.vue')
const UnifiedChatView: Screen = () => import('@/chat/UnifiedChatView.vue')
const CityChatsView: Screen = () => import('@/chat/group/city/CityChatsView.vue')
const MessagesView: Screen = () => import('@/chat/lists/messages/MessagesView.vue')

const ProfileView: Screen = () => import('@/profile/own/ProfileView.vue')
const FriendsView: Screen = () => import('@/profile/friends/FriendsView.vue')
const InviteView: Screen = () => import('@/profile/rewards/InviteView.vue')
const PublicProfileView: Screen = () => import('@/profile/public/PublicProfileView.vue')
const FavoritesView: Screen = () => import('@/profile/favourites/FavoritesView.vue')
const NotificationsView: Screen = () => import('@/accounts/notifications/page/NotificationsView.vue')
const SupportView: Screen = () => import('@/profile/support/SupportView.vue')

const AssistanceCasesView: Screen = () => import('@/assistant/cases/AssistanceCasesView.vue')

const AdminLogin: Screen = () => import('@/admin/signIn/AdminLogin.vue')

/** What people need most where there is no network, or after a new release, the most urgent first. */
export const urgentParts = [
  CreateRequestView,
  () => import('@/location/picker/PickerMap.vue'),
  () => import('@/requests/sos/QuickRequestDialog.vue'),
  () => import('@/calls/CallRoom.vue'), // a call rings also in a page that has been open for days
  MapView,
  MyRequestsView,
  UnifiedChatView,
  ResponsesView,
  MyResponsesView,
  AssistanceCasesView, // to note what has happened while it is fresh
  LoginView, // for whoever signs out there
  ProfileView, // a press away from everywhere, and of many files
  MyChatsView,
  () => import('@/chat/video/rewriteVideo'), // large, so whatever else may be needed comes before it
]

const account = { isDark: true }
const signIn = { ...account, noindex: true, hidesQuickSos: true }
const entrance = { isEntrance: true, isTop: true }

const user = { requiresAuth: true, hasHeader: true }
const conversation = { ...user, hasPhoneHeader: true, isConversation: true, hidesQuickSos: true }

/**
 * With the permission, or the roles, that the screen asks for, and the roles that start their work on it. Every permission
 * has such a screen, so that whoever holds only that one gets in.
 */
const admin = (adminAccess: RouteMeta['adminAccess'], startOf?: RouteMeta['startOf']) => ({
  requiresAdmin: true,
  adminAccess,
  startOf,
  parent: '/admin/dashboard',
  hidesQuickSos: true,
})

/** Notifications, links in letters and other programs know these addresses and names: none may change. */
// prettier-ignore
export const routes: RouteRecordRaw[] = [
  { path: '/', name: 'home', component: HomeView, meta: entrance },
  { path: '/global-chat', name: 'global-chat', component: GlobalChatView, meta: conversation },
  { path: '/vehicle', name: 'vehicle-diag', component: forAdmins('VehicleDiagView'), meta: { ...admin(['super_admin']), hidesQuickSos: false } },
  { path: '/admin/login', name: 'admin-login', component: AdminLogin, meta: { ...entrance, hidesQuickSos: true } },
  { path: '/admin', redirect: '/admin/dashboard' },
  { path: '/admin/dashboard', name: 'admin-dashboard', component: forAdmins('AdminDashboard'), meta: { ...admin('system_diagnostics', ['super_admin', 'admin']), isTop: true } },
  { path: '/admin/users', name: 'admin-users', component: forAdmins('AdminUsersView'), meta: admin('user_management', ['admin', 'moderator']) },
  { path: '/admin/logs', name: 'admin-logs', component: forAdmins('AdminLogsView'), meta: admin('logs_access', ['admin', 'moderator']) },
  { path: '/diagnostics', name: 'diagnostics', component: forAdmins('SystemDiagnostics'), meta: admin('system_diagnostics', ['admin', 'moderator']) },
  { path: '/admin/system', name: 'admin-system', redirect: '/diagnostics', meta: admin('system_diagnostics') },
  { path: '/admin/super', redirect: '/admin/system', meta: admin('system_diagnostics') },
  { path: '/admin/errors', name: 'admin-errors', component: forAdmins('ErrorLogView'), meta: admin('logs_access') },
  { path: '/admin/backups', name: 'admin-backups', component: forAdmins('BackupView'), meta: admin('system_settings') },
  { path: '/admin/work-journal', name: 'admin-work-journal', component: forAdmins('AdminWorkJournalView'), meta: admin('logs_access') },
  { path: '/admin/analytics', name: 'admin-analytics', component: forAdmins('AdminAnalyticsView'), meta: admin('system_diagnostics') },
  { path: '/admin/fingerprint-map', name: 'admin-fingerprint-map', component: forAdmins('AdminFingerprintMap'), meta: admin('system_diagnostics') },
  { path: '/admin/articles', name: 'admin-articles', component: forAdmins('AdminArticlesView'), meta: admin('system_settings') },
  { path: '/admin/channels', name: 'admin-channels', component: forAdmins('AdminChannelsView'), meta: admin('system_settings') },
  { path: '/admin/blocks', name: 'admin-blocks', component: forAdmins('AdminBlocksView'), meta: admin('system_settings') },
  { path: '/login', name: 'login', component: LoginView, meta: { ...signIn, ...entrance, place: 1 } },
  { path: '/register', name: 'register', component: RegisterView, meta: { ...signIn, ...entrance, place: 2 } },
  { path: '/forgot-password', name: 'forgot-password', component: ForgotPasswordView, meta: signIn },
  { path: '/reset-password', name: 'reset-password', component: ResetPasswordView, meta: signIn },
  { path: '/email-verified', name: 'email-verified', component: EmailVerifiedView, meta: { ...account, noindex: true } },
  { path: '/app/verified', name: 'app-verified', redirect: '/profile' },
  { path: '/map', name: 'map', component: MapView, meta: { ...user, hasPhoneHeader: true, tab: 'map', place: 4, isTop: true, fillsWindow: true, hidesQuickSos: true } },
  { path: '/dashboard', name: 'dashboard', component: DashboardView, meta: { ...user, tab: 'home', place: 3, isTop: true } },
  { path: '/create-request', name: 'create-request', component: CreateRequestView, meta: { ...user, place: 5 } },
  { path: '/my-requests', name: 'my-requests', component: MyRequestsView, meta: { ...user, place: 6 } },
  { path: '/my-helps', name: 'my-helps', component: MyHelpsView, meta: user },
  { path: '/leaderboard', name: 'leaderboard', component: LeaderboardView, meta: user },
  { path: '/my-responses', name: 'my-responses', component: MyResponsesView, meta: user },
  { path: '/chats', redirect: '/my-chats' },
  { path: '/my-chats', name: 'my-chats', component: MyChatsView, meta: { ...user, tab: 'chats', place: 7 } },
  { path: '/requests/:requestId', redirect: ({ params }) => ({ name: 'responses', params }) },
  { path: '/responses/:requestId', name: 'responses', component: ResponsesView, meta: { ...user, parent: '/my-responses' } },
  { path: '/chat/:requestId', name: 'chat', component: UnifiedChatView, props: { chatType: 'request' }, meta: { ...conversation, parent: '/my-chats' } },
  { path: '/profile', name: 'profile', component: ProfileView, meta: { ...user, tab: 'profile', place: 8 } },
  { path: '/friends', name: 'friends', component: FriendsView, meta: user },
  { path: '/invite', name: 'invite', component: InviteView, meta: user },
  { path: '/city-chats', name: 'city-chats', component: CityChatsView, meta: conversation },
  { path: '/user/:id', name: 'public-profile', component: PublicProfileView, meta: { ...user, hidesQuickSos: true } },
  { path: '/direct-chat/:chatId', name: 'direct-chat', component: UnifiedChatView, props: { chatType: 'direct' }, meta: { ...conversation, parent: '/my-chats' } },
  { path: '/messages', name: 'messages', component: MessagesView, meta: { ...user, tab: 'chats' } },
  { path: '/favorites', name: 'favorites', component: FavoritesView, meta: user },
  { path: '/notifications', name: 'notifications', component: NotificationsView, meta: user },
  { path: '/support', name: 'support', component: SupportView, meta: conversation },
  { path: '/cases', name: 'assistance-cases', component: AssistanceCasesView, meta: { ...conversation, hidesQuickSos: false } },
  { path: '/admin/terminal', redirect: '/diagnostics', meta: admin('system_diagnostics') },
  { path: '/admin/requests', name: 'admin-requests', component: forAdmins('AdminRequestsView'), meta: admin('user_management') },
  { path: '/admin/finance', name: 'admin-finance', component: forAdmins('AdminFinance'), meta: admin('database_management', ['admin', 'moderator']) },
  { path: '/admin/settings', name: 'admin-settings', component: forAdmins('AdminSettingsView'), meta: admin('system_settings', ['admin', 'moderator']) },
  { path: '/admin/bulk', name: 'admin-bulk', component: forAdmins('AdminBulkOperations'), meta: admin('user_management') },
  { path: '/admin/chats-moderation', name: 'admin-chats-moderation', component: forAdmins('AdminChatModeration'), meta: admin('user_management') },
  { path: '/admin/notifications', name: 'admin-notifications', component: forAdmins('AdminNotifications'), meta: admin('user_management') },
  { path: '/admin/roles', name: 'admin-roles', component: forAdmins('AdminRoles'), meta: admin(['super_admin']) },
  { path: '/admin/mcp', name: 'admin-mcp', component: forAdmins('AdminMcpView'), meta: admin(['super_admin']) },
  { path: '/admin/reports', name: 'admin-reports', component: forAdmins('AdminReportsView'), meta: admin('user_management') },
  { path: '/admin/support', name: 'admin-support', component: forAdmins('AdminSupportView'), meta: admin('user_management') },
  { path: '/admin/assistant', name: 'admin-assistant', component: forAdmins('AdminAssistantView'), meta: admin(['super_admin', 'admin', 'moderator']) },
  { path: '/admin/call-stats', name: 'admin-call-stats', component: forAdmins('AdminCallStatsView'), meta: admin('system_diagnostics') },
  { path: '/legal', name: 'legal', component: LegalView, meta: { requiresAuth: false } },
  { path: '/delete-account', name: 'delete-account', component: DeleteAccountView, alias: '/account-deletion', meta: { ...account, requiresAuth: false } },
  { path: '/:pathMatch(.*)*', name: 'not-found', component: NotFoundView, meta: { noindex: true } },
]

/** All parts of the look at work, for those who build screens. People's application has none of it. */
export const kit: RouteRecordRaw[] = [
  { path: '/kit', component: () => import('@/ui/kit/KitView.vue') },
  { path: '/kit/calls', component: () => import('@/calls/kit/KitCalls.vue') },
  { path: '/kit/admin', component: () => import('@/admin/kit/KitAdmin.vue') },
]
