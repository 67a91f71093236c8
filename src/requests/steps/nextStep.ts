import { isOver, stageOf, type HelpRequest } from '../helpRequest'

/** What the helper of a request does next; null while it is somebody else's turn. */
export function nextStep(request: HelpRequest) {
  if (isOver(request)) return null
  const steps = { chosen: 'onMyWay', driving: 'arrived', arrived: 'workDone', done: null } as const
  return steps[stageOf(request)]
}

/** The helper is on the way. */
export const isDriving = (request: HelpRequest) => nextStep(request) === 'arrived'

/** Those that wait for their helper. Of several the one comes first to which they are on the way, or where they are. */
export const byNextStep = <Help>(
  helped: readonly Help[],
  stepOf: (help: Help) => ReturnType<typeof nextStep>,
): Help[] => ['arrived', 'workDone', 'onMyWay'].flatMap(step => helped.filter(help => stepOf(help) === step))
