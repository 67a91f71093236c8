import { defineTexts, translate } from '@/lib/texts'
import type { AssistantPlace } from '../assistant'
import { assistantProblemTypeLabelKey, type RequestDraftContext } from '../assistantRequestDraftCore'
import { ownWords } from '../ownWords'

const t = defineTexts('assistantFirstQuestion', {
  case: [
    'Помоги с обращением Kivrel о ДТП или поломке автомобиля: обозначь возможную проблему, безопасный порядок действий и недостающие сведения. Не выдумывай факты.',
    'Help me with my Kivrel draft about an accident or a breakdown: point out the likely problem, the safe steps to take in order, and what information is missing. Don’t make up facts.',
  ],
  request: [
    'Помоги сформулировать описание проблемы в заявке Kivrel, не выдумывая факты и диагноз. При опасности на дороге сначала объясни риск. Доступные категории заявки: {categories}. Текущая категория заявки: {category}. Мои наблюдения об автомобиле: {description}',
    'Help me describe the problem in a Kivrel request without making up facts or a diagnosis. If there is any danger on the road, explain the risk first. Available types of problem: {categories}. Type chosen now: {category}. What I have noticed about the car: {description}',
  ],
})

const nameType = (type: string) => translate(assistantProblemTypeLabelKey(type) ?? type)

/** What stands in the empty field at first; the person can change it. */
export function prefilledQuestion(place: AssistantPlace, form: RequestDraftContext | null): string {
  if (place === 'case') return t('case')
  if (!form) return ''
  const { availableProblemTypes, problemType, description } = form
  const categories = availableProblemTypes.map(nameType).join(', ')
  return t('request', { categories, category: nameType(problemType), description })
}

/** What somebody has written themselves: in the form, or corrected and added where the question repeats that. */
export function ownWordsIn(question: string, form: RequestDraftContext): string {
  const prepared = prefilledQuestion('request', { ...form, description: '' }).trim()
  return ownWords(
    question.startsWith(prepared) ? { ...form, description: question.slice(prepared.length) } : form,
  )
}
