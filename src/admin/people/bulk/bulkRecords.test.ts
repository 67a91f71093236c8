import { parse } from 'valibot'
import { expect, it } from 'vitest'
import { storeAdminSession } from '../../access/adminSession'
import { answer, stubService, testSignInReply } from '../../access/testAdmin'
import { AdminHelpRequest } from '../adminHelpRequest'
import { fetchCurrentRecords, fetchRecordPage, shownTextsOf, titleOf } from './bulkRecords'

const idOf = (number: number) => `00000000-0000-4000-8000-00000000000${number}`
const requestWith = (description: string | null, number = 1) => ({
  id: idOf(number),
  problem_type: 'tire',
  description,
  amount: 500,
  latitude: 54,
  longitude: 20,
  status: 'active',
  created_at: '2026-01-02T03:04:05Z',
})

it.each([
  [`  ${'а'.repeat(72)} `, 'а'.repeat(72)],
  ['🚗\n'.repeat(40), `${'🚗\n'.repeat(34)}🚗…`],
  [' ', 'Описание отсутствует'],
])('shows of the description %j what has room in a row', (description, title) =>
  expect(titleOf(parse(AdminHelpRequest, requestWith(description)))).toBe(title),
)

it('shows records, however odd, that no other list shows', async () => {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  const odd = { id: 7, problem_type: 'flood', status: 'lost', amount: null, user: 'Анна' }
  const pagination = { total: '2', page: '1', pages: '1' }
  const requests = [requestWith('Колесо'), odd]
  stubService(answer(200, { success: true, requests, pagination }))
  const { rows, total } = await fetchRecordPage('requests', { page: 1 })
  expect(total).toBe(2)
  expect(rows.map(shownTextsOf)).toEqual([
    ['Колесо', 'Прокол колеса', 'Активна'],
    ['Описание отсутствует', 'Неизвестный тип', 'Неизвестный статус'],
  ])
  stubService(answer(200, { success: true, users: [{ id: 'anna', email: 5 }], pagination }))
  expect((await fetchRecordPage('users', { page: 1 })).rows.map(shownTextsOf)).toEqual([
    ['Без имени', 'Не указано', 'Заблокирован'],
  ])
  stubService(answer(200, { success: true, users: [], pagination: { ...pagination, page: 0 } }))
  await expect(fetchRecordPage('users', { page: 1 })).rejects.toThrow('ADMIN_BULK_LIST_INVALID')
})

it('finds records that have moved to another page, and takes none for deleted that nobody has looked for', async () => {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  const here = [requestWith('Здесь', 1)]
  const elsewhere = [requestWith('На другой странице', 2)]
  const service = stubService(answer(500))
  service.mockImplementation(async address => {
    const { searchParams } = new URL(String(address), location.href)
    const search = searchParams.get('search')
    const requests = search ? elsewhere.filter(({ id }) => id === search) : here
    const { length: total } = requests
    const byStatus = { active: total }
    const pagination = { total, page: Number(searchParams.get('page')), limit: 50, pages: Math.min(total, 1) }
    return answer(200, { success: true, requests, summary: { total, byStatus }, pagination })()
  })
  const now = await fetchCurrentRecords('requests', [1, 2, 3].map(idOf), 1)
  expect([...now.values()].map(record => record && titleOf(record))).toEqual([
    'Здесь',
    'На другой странице',
    null,
  ])

  service.mockImplementationOnce(service.getMockImplementation()!).mockImplementationOnce(answer(500))
  await expect(fetchCurrentRecords('requests', [idOf(3)], 1)).rejects.toThrow()
})
