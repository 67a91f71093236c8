import { ref, shallowRef } from 'vue'
import { hasCode } from '@/lib/codedError'
import type { Run } from '@/lib/useLatest'
import { useSending } from '@/shell/loading/useSending'
import { adminProfile } from '../access/adminSession'
import { isUnclear } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { parseEditorialRun, type EditorialRun } from './editorialContracts'
import { claimRunId, forgetRunId, readStoredRunId, RUN_NOT_KEPT } from './runIdentity'
import t from './runTexts'

const PATH = '/admin/project-editorial/runs'

/** One article that the editor writes now, from the press that begins it to what has come of it in each channel. */
export function useEditorialRun() {
  const adminId = adminProfile.value?.id
  const id = ref('')
  const outcome = shallowRef<EditorialRun | null>(null)
  const { send, onItsWay, error } = useSending(
    (run, step: (run: Run) => Promise<unknown>) => step(run),
    () => t('failed'),
    (failure, fallback) => (hasCode(failure, RUN_NOT_KEPT) ? t('notKept') : fallback),
  )

  /** What is known of another run says nothing of this one. */
  function turnTo(runId: string) {
    if (runId !== id.value) outcome.value = null
    id.value = runId
  }

  async function look({ signal }: Run) {
    turnTo(readStoredRunId(adminId))
    if (!id.value) return
    const reply = await adminRequest(`${PATH}/${id.value}`, { signal, seconds: 60 })
    outcome.value = parseEditorialRun(reply, id.value)
  }

  /** Begins a run, or goes on with the one there is. */
  async function start(run: Run) {
    turnTo(await claimRunId(adminId, id.value))
    const options = {
      method: 'POST',
      body: { requestId: id.value },
      signal: run.signal,
      seconds: 60,
    } as const
    try {
      outcome.value = parseEditorialRun(await adminRequest(PATH, options), id.value)
    } catch (failure) {
      if (!isUnclear(failure)) throw failure
      // The reply was lost, and the editor may be at work all the same.
      await look(run)
      if (outcome.value?.state === 'not_found') throw failure
    }
  }

  /** Makes room for the next run. Where another tab has begun it already, that one is shown. */
  async function prepareNext(run: Run) {
    await forgetRunId(adminId, id.value)
    await look(run)
  }
  void send(look)

  return {
    id,
    outcome,
    steps: { look, start, prepareNext },
    send,
    /** The step that is under way. */
    step: onItsWay,
    error,
  }
}
