import { beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { failureText } from '@/shell/errorTexts/failureText'
import type { HelpRequest } from '../helpRequest'
import { useSettlement } from './useSettlement'

vi.mock('@/server/api/apiService', () => ({
  apiService: { getPaymentOfRequest: vi.fn(), createSBPPayment: vi.fn(), confirmPaymentAsPayer: vi.fn() },
}))

const id = (end: string) => `6f1d2a52-8d5c-4b1e-9f3a-0a1b2c3d4e${end}`
const [old, fresh] = [id('01'), id('02')]
const request = {
  id: id('03'),
  amount: 700,
  agreed_amount: '900.00',
  helper: { phone: '+7900' },
} as HelpRequest
const find = vi.mocked(apiService.getPaymentOfRequest)
const create = vi.mocked(apiService.createSBPPayment)
const confirm = vi.mocked(apiService.confirmPaymentAsPayer)

beforeEach(() => {
  find.mockReset().mockResolvedValue({ success: true, data: null })
  create.mockReset().mockResolvedValue({ success: true, data: { id: fresh } })
  confirm.mockReset().mockResolvedValue({ success: true })
})

it('records the agreed amount once, and repeats only its confirmation', async () => {
  const settle = useSettlement()
  confirm.mockRejectedValueOnce(createHttpError(503))
  await expect(settle(request, 'СБП')).rejects.toThrow()
  await settle(request, 'СБП')
  expect(create.mock.calls).toEqual([[{ help_request_id: request.id, amount: 900, helper_phone: '+7900' }]])
  expect(confirm.mock.lastCall).toEqual([fresh, 'СБП'])
})

it.each([
  ['one of this request', { data: { id: old, help_request_id: request.id } }, old],
  ['one of another request', { data: { id: old, help_request_id: id('04') } }, fresh],
  ['none', createHttpError(404), fresh],
])('when an earlier attempt has left %s', async (_, answer, payment) => {
  find.mockImplementation(async () => {
    if (answer instanceof Error) throw answer
    return answer
  })
  await useSettlement()(request)
  expect(confirm.mock.lastCall![0]).toBe(payment)
})

it('takes a payment for confirmed once the service agrees, whatever it repeats of it', async () => {
  const data = { id: fresh, status: 'pending' }
  confirm.mockResolvedValue({ success: true, data })
  expect(await useSettlement()(request)).toMatchObject({ ...data, payer_confirmed: true })
})

it('creates nothing while nobody knows whether there is a payment', async () => {
  find.mockRejectedValue(createHttpError(503))
  await expect(useSettlement()(request)).rejects.toThrow()
  expect(create).not.toHaveBeenCalled()
})

it('confirms nothing that was not recorded', async () => {
  create.mockResolvedValue({ success: true })
  const failure = await useSettlement()(request).catch(error => error)
  expect(failureText(failure, '')).toBe('Не удалось создать запись платежа')
  expect(confirm).not.toHaveBeenCalled()
})

it('takes over what has been confirmed before', async () => {
  const payment = { id: old, help_request_id: request.id, payer_confirmed: true }
  find.mockResolvedValue({ success: true, data: payment })
  expect(await useSettlement()(request)).toEqual(payment)
  expect(confirm).not.toHaveBeenCalled()
})
