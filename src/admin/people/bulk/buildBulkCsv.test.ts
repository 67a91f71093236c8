import { parse } from 'valibot'
import { expect, it } from 'vitest'
import { AdminHelpRequest } from '../adminHelpRequest'
import { AdminUser } from '../users/adminUser'
import { buildBulkCsv } from './buildBulkCsv'

const created_at = '2026-01-02T03:04:05Z'
const anna = { id: 'anna', created_at, is_active: true, is_verified: true }

it('writes people as spreadsheets read them, whatever they call themselves', async () => {
  const people = [
    { ...anna, full_name: 'Анна "Аня" Соколова', email: 'anna@kivrel.example', phone: '+7 900 000-00-01' },
    { ...anna, id: 'igor', full_name: '=HYPERLINK("https://evil.example";"Игорь")', is_active: false },
  ].map(user => parse(AdminUser, user))
  const file = buildBulkCsv('users', people)
  expect(file.type).toBe('text/csv;charset=utf-8')
  expect([...new Uint8Array(await file.arrayBuffer())].slice(0, 3), 'its mark').toEqual([0xef, 0xbb, 0xbf])
  expect((await file.text()).split('\n')).toEqual([
    '"Идентификатор","Имя","Эл. почта","Телефон","Статус"',
    `"anna","Анна ""Аня"" Соколова","anna@kivrel.example","'+7 900 000-00-01","Активен"`,
    `"igor","'=HYPERLINK(""https://evil.example"";""Игорь"")","","","Заблокирован"`,
    '',
  ])
})

it('writes the whole of a request, also of one in several lines', async () => {
  const description = `Не заводится, "щёлкает".\r\nСтою у остановки. ${'Жду. '.repeat(20)}`.trim()
  const request = parse(AdminHelpRequest, {
    id: '00000000-0000-4000-8000-000000000001',
    problem_type: 'battery',
    description,
    amount: 500.5,
    latitude: 54,
    longitude: 20,
    status: 'in_progress',
    created_at,
  })
  const text = await buildBulkCsv('requests', [request]).text()
  expect(text).toContain(`"${description.replaceAll('"', '""')}","Сел аккумулятор","Выполняется","500.5"\n`)
})
