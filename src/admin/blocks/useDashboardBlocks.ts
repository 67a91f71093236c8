import { parse } from 'valibot'
import { useToast } from '@/shell/toasts/useToast'
import { failureTextByStatus } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { useAdminChanges } from '../frame/useAdminChanges'
import { asOnePage, useAdminList } from '../frame/useAdminList'
import { useDrafts } from '../frame/useDrafts'
import {
  buildDashboardBlockPayload,
  parseDashboardBlockAck,
  parseDashboardBlockInitAck,
  parseDashboardBlockList,
} from './blockContracts'
import t from './blockTexts'
import { DashboardBlock } from './dashboardBlocks'

const PATH = '/dashboard-blocks'

const newBlock = {
  type: 'ad',
  title: '',
  title_en: '',
  content: '',
  content_en: '',
  icon: '',
  link_url: '',
  button_text: '',
  button_text_en: '',
  gradient_from: 'yellow-400',
  gradient_via: null,
  gradient_to: 'orange-500',
  button_color: 'orange-600',
  sort_order: 0,
  is_active: true,
} satisfies Omit<DashboardBlock, 'id'>
export type DashboardBlockForm = Omit<DashboardBlock, 'id'>

/** The cards of the dashboard, and what operators do with them. */
export function useDashboardBlocks() {
  const toast = useToast()
  const list = useAdminList(
    async (_, signal) => asOnePage(parseDashboardBlockList(await adminRequest(PATH, { signal }))),
    {},
    () => t('state.invalidResponse'),
    failureTextByStatus,
  )
  const change = useAdminChanges(list)
  const failed = (words: string) => (failure: unknown) => failureTextByStatus(failure, words)
  const unclear = t('operation.unclear')

  const drafts = useDrafts((block: DashboardBlock | undefined): DashboardBlockForm => {
    const { id: _, ...fields } = block ?? { ...newBlock, id: 0 }
    return fields
  })
  const { draft, edit, close } = drafts

  async function save() {
    const body = drafts.read(buildDashboardBlockPayload, t('editor.invalid'))
    if (!body) return
    const block = draft.value!.record
    await drafts.save(change, {
      async holds() {
        if (!block || (await list.isUnchanged(block))) return true
        // An earlier attempt whose reply was lost has changed it.
        return list.isUnchanged(parse(DashboardBlock, { ...block, ...body }))
      },
      outdated: t('editor.stale'),
      failed: failed(t('operation.saveFailed')),
      unclear,
      async send() {
        const [path, method] = block ? [`${PATH}/${block.id}`, 'PUT' as const] : [PATH, 'POST' as const]
        const saved = parseDashboardBlockAck(await adminRequest(path, { method, body }), block?.id)
        list.put(saved.id, saved)
        toast.answer('success', t(block ? 'operation.updateSuccess' : 'operation.createSuccess'))
      },
    })
  }

  const toggle = (block: DashboardBlock) =>
    change.make({
      about: block.id,
      holds: () => list.isUnchanged(block),
      failed: failed(t('operation.toggleFailed')),
      unclear,
      async send() {
        const reply = await adminRequest(`${PATH}/${block.id}/toggle`, { method: 'POST', body: {} })
        const now = parseDashboardBlockAck(reply, block.id)
        list.put(now.id, now)
        toast.answer('success', t(now.is_active ? 'operation.shownSuccess' : 'operation.hiddenSuccess'))
      },
    })

  const remove = (block: DashboardBlock) =>
    change.ask({
      eyebrow: t('dialog.deleteEyebrow'),
      title: t('dialog.deleteTitle'),
      text: t('dialog.deleteDescription', { title: block.title }),
      action: t('dialog.deleteConfirm'),
      busyText: t('dialog.pending'),
      kind: 'danger',
      typed: {
        id: 'admin-block-delete-confirmation',
        prompt: t('dialog.typePrompt'),
        text: block.title,
        hint: t('dialog.typeHint'),
      },
      holds: () => list.isUnchanged(block),
      failed: failed(t('operation.deleteFailed')),
      unclear,
      async send() {
        await adminRequest(`${PATH}/${block.id}`, { method: 'DELETE' })
        list.put(block.id, null)
        toast.answer('success', t('operation.deleteSuccess'))
      },
    })

  const initialize = () =>
    change.ask({
      eyebrow: t('dialog.initializeEyebrow'),
      title: t('dialog.initializeTitle'),
      text: t('dialog.initializeDescription'),
      action: t('dialog.initializeConfirm'),
      busyText: t('dialog.pending'),
      failed: failed(t('operation.initializeFailed')),
      unclear,
      async send() {
        const reply = await adminRequest(`${PATH}/init`, { method: 'POST', body: {} })
        toast.answer(
          'success',
          t('operation.initializeSuccess', { count: parseDashboardBlockInitAck(reply) }),
        )
        void list.load()
      },
    })

  return { list, change, draft, edit, close, save, toggle, remove, initialize }
}
