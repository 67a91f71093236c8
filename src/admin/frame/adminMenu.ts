import IconArticle from '~icons/ph/article'
import IconBell from '~icons/ph/bell'
import IconChannels from '~icons/ph/broadcast'
import IconErrors from '~icons/ph/bug'
import IconChart from '~icons/ph/chart-line'
import IconChats from '~icons/ph/chats'
import IconBackups from '~icons/ph/database'
import IconFlag from '~icons/ph/flag'
import IconGauge from '~icons/ph/gauge'
import IconGear from '~icons/ph/gear'
import IconHeadset from '~icons/ph/headset'
import IconSystem from '~icons/ph/heartbeat'
import IconLifebuoy from '~icons/ph/lifebuoy'
import IconLogs from '~icons/ph/list-magnifying-glass'
import IconMap from '~icons/ph/map-trifold'
import IconJournal from '~icons/ph/notebook'
import IconPhone from '~icons/ph/phone'
import IconMcp from '~icons/ph/plugs-connected'
import IconReceipt from '~icons/ph/receipt'
import IconRoles from '~icons/ph/shield-check'
import IconSparkle from '~icons/ph/sparkle'
import IconBlocks from '~icons/ph/squares-four'
import IconStack from '~icons/ph/stack'
import IconUsers from '~icons/ph/users'
import { canAccessAdminPath, type AdminProfile } from '../access/adminAccess'
import t from './frameTexts'

/** The sections of the panel. */
const MENU = [
  {
    group: 'overview',
    entries: [
      ['/admin/dashboard', 'dashboard', IconGauge],
      ['/admin/analytics', 'analytics', IconChart],
      ['/admin/fingerprint-map', 'map', IconMap],
    ],
  },
  {
    group: 'people',
    entries: [
      ['/admin/users', 'users', IconUsers],
      ['/admin/requests', 'requests', IconLifebuoy],
      ['/admin/reports', 'reports', IconFlag],
      ['/admin/support', 'support', IconHeadset],
      ['/admin/chats-moderation', 'moderation', IconChats],
      ['/admin/call-stats', 'calls', IconPhone],
      ['/admin/bulk', 'bulk', IconStack],
    ],
  },
  {
    group: 'content',
    entries: [
      ['/admin/articles', 'articles', IconArticle],
      ['/admin/channels', 'channels', IconChannels],
      ['/admin/blocks', 'blocks', IconBlocks],
      ['/admin/notifications', 'notifications', IconBell],
    ],
  },
  { group: 'money', entries: [['/admin/finance', 'finance', IconReceipt]] },
  {
    group: 'system',
    entries: [
      ['/admin/assistant', 'assistant', IconSparkle],
      ['/admin/mcp', 'mcp', IconMcp],
      ['/admin/work-journal', 'journal', IconJournal],
      ['/admin/logs', 'logs', IconLogs],
      ['/admin/errors', 'errors', IconErrors],
      ['/admin/backups', 'backups', IconBackups],
      ['/diagnostics', 'system', IconSystem],
      ['/admin/settings', 'settings', IconGear],
      ['/admin/roles', 'roles', IconRoles],
    ],
  },
] as const

/** The menu entries that this administrator may open, without empty groups. */
export const adminMenuFor = (admin: AdminProfile | null) =>
  MENU.map(({ group, entries }) => ({
    title: t(`group.${group}`),
    entries: entries
      .filter(([path]) => canAccessAdminPath(admin, path))
      .map(([path, name, icon]) => ({ path, label: t(`menu.${name}`), icon })),
  })).filter(({ entries }) => entries.length > 0)

/** The sign of a section, for whatever else leads there. */
export const sectionIcon = (path: string) =>
  MENU.flatMap(({ entries }) => [...entries]).find(([entry]) => entry === path)?.[2]
