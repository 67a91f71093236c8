/*
 * Counts the stored records and puts the figures into fixed sentences in Russian and English. Each
 * counting function works from the state it is given and keeps nothing between calls. The same
 * functions serve both exports: counters hands their figures out by context owner, answers turns
 * them into text by design, so for one state the context and the written answer agree. The
 * dashboard takes its pending reports and open tickets from the functions for those areas, so a
 * change there reaches it as well.
 */
import type { ContextOwner, DesignId } from '../../src/admin/assistant/designs'
import { REQUEST_STATUSES } from '../../src/requests/helpRequest'
import { categoryLabels, isOver, statusLabels } from '../profile/ticket'
import type { State } from '../state'
import { countedRegistrations, countedRequests } from './figures'

/* What the assistant of the administrators knows, and what it makes of that. It only counts, without any model. */

/** How often each name stands in the list. */
const countEach = (names: readonly string[], list: string[]) =>
  Object.fromEntries(names.map(name => [name, list.filter(one => one === name).length]))

function ofDashboard(state: State) {
  const requests = countedRequests(state)
  return {
    totals: {
      users: countedRegistrations(state).length,
      activeUsers: [...state.users.values()].filter(({ is_active }) => is_active).length,
      requests: requests.length,
      activeRequests: requests.filter(({ status }) => status === 'active').length,
      pendingReports: ofReports(state).totals.pending,
      openSupport: ofSupport(state).totals.open,
    },
  }
}

function ofRequests(state: State) {
  // Read once, so that the total and both breakdowns describe the same requests.
  const requests = countedRequests(state)
  // Each listed status gets a key, with 0 if no request has it. The ! on byStatus.active below
  // therefore holds as long as REQUEST_STATUSES contains "active".
  const byStatus = countEach(
    REQUEST_STATUSES,
    requests.map(({ status }) => status),
  )
  // The types come from the configuration. A request whose type is not configured there counts in
  // the total but in no row of byType.
  const types = state.config.problemTypes.map(({ value }) => value)
  return {
    totals: { all: requests.length, active: byStatus.active! },
    byStatus,
    byType: countEach(
      types,
      requests.map(({ type }) => type),
    ),
  }
}

function ofReports({ reports }: State) {
  const statuses = [...reports.values()].map(({ status }) => status)
  // For the statuses pending, pending, resolved this gives pending 2, resolved 1, dismissed 0. A
  // status outside these three would count in "all" alone.
  const byStatus = countEach(['pending', 'resolved', 'dismissed'], statuses)
  return { totals: { all: statuses.length, pending: byStatus.pending! }, byStatus }
}

function ofSupport(state: State) {
  const tickets = [...state.tickets.values()]
  // The unassigned tickets and the categories are counted among the open ones, the unread and the
  // statuses among all. With three tickets, one of them over and the only unread one, open is 2
  // and unreadForAdmin is 1.
  const open = tickets.filter(ticket => !isOver(ticket))
  return {
    totals: {
      all: tickets.length,
      open: open.length,
      unassignedOpen: open.filter(ticket => ticket.assigned_admin_id === null).length,
      unreadForAdmin: tickets.filter(ticket => ticket.admin_unread_count > 0).length,
    },
    byStatus: countEach(
      Object.keys(statusLabels),
      tickets.map(({ status }) => status),
    ),
    openByCategory: countEach(
      Object.keys(categoryLabels),
      open.map(({ category }) => category),
    ),
  }
}

/**
 * An owner that is left out here has no context: the route that looks it up answers that nothing
 * was found.
 */
export const counters: Partial<Record<ContextOwner, (state: State) => object>> = {
  'admin-dashboard': ofDashboard,
  'admin-requests': ofRequests,
  'admin-reports': ofReports,
  'support-ticket': ofSupport,
}

/**
 * Both languages are required, because the caller picks one by the requested locale without a
 * fallback, and joins its sentences with line breaks.
 */
type Sentences = Record<'ru' | 'en', string[]>

/** Three sentences for each design that is ready. */
export const answers: Partial<Record<DesignId, (state: State) => Sentences>> = {
  'admin.dashboard.summarize'(state) {
    // A writer gets nothing but the state, neither the question nor the administrator, so its text
    // depends on the figures alone. With 12 users and 9 active ones the English answer begins
    // "Users: 12, of them active: 9."
    const { users, activeUsers, requests, activeRequests, pendingReports, openSupport } =
      ofDashboard(state).totals
    return {
      ru: [
        `Пользователей: ${users}, из них активных: ${activeUsers}.`,
        `Заявок за всё время: ${requests}, помощи сейчас ждут: ${activeRequests}.`,
        `Решения ждут жалобы (${pendingReports}) и обращения в поддержку (${openSupport}).`,
      ],
      en: [
        `Users: ${users}, of them active: ${activeUsers}.`,
        `Requests so far: ${requests}, waiting for help now: ${activeRequests}.`,
        `Complaints (${pendingReports}) and support tickets (${openSupport}) are waiting for a decision.`,
      ],
    }
  },
  'admin.requests.summarize'(state) {
    // The sentences below read completed, cancelled and expired by name. These must be among
    // REQUEST_STATUSES, or the text would say "undefined" in place of a number.
    const { totals, byStatus } = ofRequests(state)
    return {
      ru: [
        `Заявок за всё время: ${totals.all}, помощи сейчас ждут: ${totals.active}.`,
        `Завершено: ${byStatus.completed}, отменено: ${byStatus.cancelled}.`,
        `Без помощника истекло: ${byStatus.expired}.`,
      ],
      en: [
        `Requests so far: ${totals.all}, waiting for help now: ${totals.active}.`,
        `Completed: ${byStatus.completed}, cancelled: ${byStatus.cancelled}.`,
        `Expired without a helper: ${byStatus.expired}.`,
      ],
    }
  },
  'admin.reports.summarize'(state) {
    const { totals, byStatus } = ofReports(state)
    // These names must match the list that ofReports counts by; a status added there appears in
    // the text only once it is added here too.
    const { pending, resolved, dismissed } = byStatus
    return {
      ru: [
        `Жалоб всего: ${totals.all}.`,
        `На проверке: ${pending}.`,
        `Решено: ${resolved}, отклонено: ${dismissed}.`,
      ],
      en: [
        `Complaints: ${totals.all}.`,
        `To be looked at: ${pending}.`,
        `Resolved: ${resolved}, dismissed: ${dismissed}.`,
      ],
    }
  },
  'admin.support.summarize'(state) {
    const { all, open, unassignedOpen, unreadForAdmin } = ofSupport(state).totals
    return {
      ru: [
        `Обращений всего: ${all}, открытых: ${open}.`,
        `Без исполнителя: ${unassignedOpen}.`,
        `С непрочитанными сообщениями: ${unreadForAdmin}.`,
      ],
      en: [
        `Tickets: ${all}, of them open: ${open}.`,
        `Assigned to nobody: ${unassignedOpen}.`,
        `With unread messages: ${unreadForAdmin}.`,
      ],
    }
  },
  'admin.support.draft_reply'(state) {
    // The draft belongs to no particular ticket. The number covers all open tickets, including the
    // one to be answered if it is still open.
    const { open } = ofSupport(state).totals
    return {
      ru: [
        'Здравствуйте, мы получили ваше обращение и уже разбираемся.',
        `Сейчас открытых обращений: ${open}, поэтому ответ может занять больше времени.`,
        'Спасибо за терпение!',
      ],
      en: [
        'Hello, we have received your message and are looking into it.',
        `There are ${open} open tickets at the moment, so an answer may take longer.`,
        'Thank you for your patience!',
      ],
    }
  },
}
