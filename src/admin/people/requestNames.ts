import { defineTexts } from '@/lib/texts'
import { PROBLEM_TYPES, REQUEST_STATUSES } from '@/requests/helpRequest'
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
  'problem.unknown': ['Неизвестный тип', 'Unknown type'],

  'status.active': ['Активна', 'Open'],
  'status.pending_acceptance': ['Ожидает принятия', 'Awaiting acceptance'],
  'status.accepted': ['Принята', 'Accepted'],
  'status.in_progress': ['Выполняется', 'In progress'],
  'status.completed': ['Завершена', 'Completed'],
  'status.cancelled': ['Отменена', 'Cancelled'],
  'status.expired': ['Истекла', 'Expired'],
  'status.unknown': ['Неизвестный статус', 'Unknown status'],
})

const known = <Name extends string>(names: readonly Name[], name: string) =>
  names.find(one => one === name) ?? 'unknown'
export const problemName = (type: string) => t(`problem.${known(PROBLEM_TYPES, type)}`)
export const statusName = (status: string) => t(`status.${known(REQUEST_STATUSES, status)}`)

export const requesterName = ({ full_name, email, id }: NonNullable<AdminHelpRequest['user']>) =>
  full_name ?? email ?? shortId(id)
