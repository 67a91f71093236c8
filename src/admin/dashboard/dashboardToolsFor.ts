/*
 * Turns a fixed table of groups and paths into the sections and cards that one administrator gets
 * to see. Each path goes through canAccessAdminPath, what is left receives its icon and texts, and
 * a group with nothing left is dropped. Rights are thus decided by that one check and not by the
 * table. Without a profile the same path is taken, with null handed to the check.
 */
import { canAccessAdminPath, type AdminProfile } from '../access/adminAccess'
import { sectionIcon } from '../frame/adminMenu'
import t from './dashboardTexts'

/**
 * Each pair is a path and the name that its texts go by; the two may differ, as
 * "/admin/chats-moderation" takes its title from "action.moderation.title". The order here is the
 * order of the result, because filter and map keep it. "as const" keeps groups and names as
 * literal types, so the text keys built from them are exact keys and not just strings. A new row
 * shows up only for those whom canAccessAdminPath lets through to its path.
 */
const TOOLS = [
  {
    group: 'observe',
    tools: [
      ['/diagnostics', 'diagnostics'],
      ['/admin/logs', 'logs'],
      ['/admin/errors', 'errors'],
      ['/admin/fingerprint-map', 'map'],
      ['/admin/call-stats', 'calls'],
    ],
  },
  {
    group: 'operate',
    tools: [
      ['/admin/users', 'users'],
      ['/admin/requests', 'requests'],
      ['/admin/reports', 'reports'],
      ['/admin/backups', 'backups'],
      ['/admin/finance', 'finance'],
    ],
  },
  {
    group: 'communicate',
    tools: [
      ['/admin/articles', 'articles'],
      ['/admin/notifications', 'notifications'],
      ['/admin/blocks', 'blocks'],
      ['/admin/chats-moderation', 'moderation'],
    ],
  },
  {
    group: 'govern',
    tools: [
      ['/admin/analytics', 'analytics'],
      ['/admin/settings', 'settings'],
      ['/admin/bulk', 'bulk'],
      ['/admin/roles', 'roles'],
      ['/admin/mcp', 'mcp'],
    ],
  },
] as const

/** The tools that this administrator may open, without empty groups. */
export const dashboardToolsFor = (admin: AdminProfile | null) =>
  TOOLS.map(({ group, tools }) => ({
    title: t(`group.${group}`),
    tools: tools
      .filter(([path]) => canAccessAdminPath(admin, path))
      .map(([path, name]) => ({
        path,
        icon: sectionIcon(path),
        title: t(`action.${name}.title`),
        description: t(`action.${name}.description`),
      })),
  })).filter(({ tools }) => tools.length > 0)
