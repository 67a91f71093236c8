import IconOpen from '~icons/ph/arrow-right'
import IconRoute from '~icons/ph/navigation-arrow'
import IconRequest from '~icons/ph/note-pencil'
import IconSend from '~icons/ph/paper-plane-right-fill'
import IconCall from '~icons/ph/phone'
import IconVideoCall from '~icons/ph/video-camera'
import type { Component } from 'vue'
import { translate } from '@/lib/texts'
import { formatRoubles } from '@/ui/formatFigure'
import { assistantProblemTypeLabelKey } from '../assistantRequestDraftCore'
import type { AssistantAction } from '../delivery/actionProposals'
import t, { emergencyTexts, screenNameTexts } from './stepTexts'

/** Whatever a step will act on, to be read before its button is pressed. */
interface StepWords {
  title?: string
  facts?: string[]
  /** What others will read. */
  words?: string
  /** On the button. */
  press: string
  icon: Component
  testid: string
  wordsTestid?: string
}

export function describeAction({ kind, what }: AssistantAction): StepWords {
  switch (kind) {
    case 'screen':
      return {
        press: t('openScreenAction', { screen: screenNameTexts(what) }),
        icon: IconOpen,
        testid: 'assistant-action-open-screen',
      }
    case 'route':
      return {
        title: t('routeTitle', what),
        press: t('routeAction'),
        icon: IconRoute,
        testid: 'assistant-action-route',
      }
    case 'call': {
      const { name, video } = what
      return {
        title: t(video ? 'videoCallTitle' : 'callTitle', { name }),
        press: t('callAction', { name }),
        icon: video ? IconVideoCall : IconCall,
        testid: 'assistant-action-call',
      }
    }
    case 'message':
      return {
        title: t('messageTitle', { name: what.name }),
        words: what.text,
        wordsTestid: 'assistant-action-message-text',
        press: t('messageSendAction'),
        icon: IconSend,
        testid: 'assistant-action-send-message',
      }
    case 'emergency': {
      const { service, number } = what
      return {
        press: t('emergencyAction', { number, service: emergencyTexts(service) }),
        icon: IconCall,
        testid: 'assistant-action-emergency',
      }
    }
    case 'draft': {
      const { problemType, description, offeredPrice } = what
      return {
        title: t('requestDraftTitle'),
        facts: [
          ...(problemType ? [t('requestDraftType', { type: problemTypeName(problemType) })] : []),
          ...(offeredPrice === null ? [] : [t('requestDraftPrice', { amount: formatRoubles(offeredPrice) })]),
        ],
        words: description,
        wordsTestid: 'assistant-action-request-draft-text',
        press: t('requestDraftApply'),
        icon: IconRequest,
        testid: 'assistant-action-request-draft',
      }
    }
  }
}

const problemTypeName = (type: string) => translate(assistantProblemTypeLabelKey(type) ?? type)
