import { defineTexts } from '@/lib/texts'
import type { AdminHelpRequest } from './adminHelpRequest'
import { shortId } from '../frame/inShort'

/** The types and states of help requests, wherever operators read of them. */
const t = defineTexts('adminRequestNames', {
  'problem.towing': ['Буксировка', 'Towing'],
  'problem.fuel': ['Нет топлива', 'Out of fuel'],
  'problem.battery': ['Сел аккумулятор', 'Flat battery'],
  'problem.tire': ['Прокол колеса', 'Flat tyre'],
  'problem.sober_driver': ['Трезвый водитель', 'Sober driver'],
  'problem.road_conflict': ['Конфликт на дороге', 'Conflict on the road'],
  'problem.other': ['Другое', 'Other'],

  'status.active': ['Активна', 'Open'],
  'status.pending_acceptance': ['Ожидает принятия', 'Awaiting acceptance'],
  'status.accepted': ['Принята', 'Accepted'],
  'status.in_progress': ['Выполняется', 'In progress'],
  'status.completed': ['Завершена', 'Completed'],
  'status.cancelled': ['Отменена', 'Cancelled'],
  'status.expired': ['Истекла', 'Expired'],
})

export const problemName = (type: AdminHelpRequest['problem_type']) => t(`problem.${type}`)
export const statusName = (status: AdminHelpRequest['status']) => t(`status.${status}`)

export const requesterName = ({ full_name, email, id }: NonNullable<AdminHelpRequest['user']>) =>
  full_name ?? email ?? shortId(id)
