/*
 * Posts to the MAX channel and lists it again, then checks the codes of two refusals.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'

it('publishes to the channel, and says by a code why it doesn’t', async () => {
  const { administrate, state } = await serviceForTest()
  const ask = await administrate()
  expect((await ask('POST', '/admin/max/messages', { text: ' Туман ' })).status).toBe(200)
  const { data } = (await ask('GET', '/admin/max/messages?count=2')).body
  expect(data).toMatchObject([{ messageId: '4', text: 'Туман', views: 0 }, { messageId: '3' }])

  // The text is blank both times. The second code differs because the connection is checked before
  // the text.
  const refused = async () => {
    const { status, body } = await ask('POST', '/admin/max/messages', { text: ' ' })
    return [status, body.error]
  }
  expect(await refused()).toEqual([400, 'MAX_INPUT_INVALID'])
  state.channels.get('max')!.connected = false
  expect(await refused()).toEqual([409, 'MAX_NOT_CONFIGURED'])
})
