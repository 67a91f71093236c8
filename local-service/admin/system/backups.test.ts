/*
 * Tests making and restoring backups through the admin routes, with drivers and administrators
 * acting in between. Each test changes something after a copy was made, restores it and checks
 * which side won: stored data returns to the copy, while sign-ins, presence, current calls and the
 * list of backups follow the present. Users are looked up in state anew after a restore, because
 * it puts other maps in place.
 */
import { expect, it } from 'vitest'
import { idOf } from '../../demo'
import { serviceForTest } from '../../testing'

it('copies everything, and brings it back without signing anybody out', async () => {
  const service = await serviceForTest()
  const ask = await service.administrate()
  const anna = await service.signIn('anna')
  const rename = (full_name: string) =>
    service.call('PATCH', '/auth/profile', { token: anna, body: { full_name } })
  const nameOfAnna = () => service.state.users.get(idOf('anna'))!.full_name
  const list = async () => (await ask('GET', '/admin/backup/list')).body.backups as { name: string }[]
  const planted = (await list()).length
  const photo = { id: 'photo', type: 'image/png', bytes: Buffer.from([137, 80, 78, 71]) }
  service.state.uploads.set(photo.id, photo)

  const { backup } = (await ask('POST', '/admin/backup/create')).body
  // Names are cut to the second, and a second copy within it gets milliseconds added. Without that
  // it would replace the first one in the map.
  expect((await ask('POST', '/admin/backup/create')).body.backup.name, 'in the same second').not.toBe(
    backup.name,
  )
  expect(await list()).toHaveLength(planted + 2)

  await rename('Анна Новикова')
  expect(nameOfAnna()).toBe('Анна Новикова')
  const restored = await ask('POST', '/admin/backup/restore', { backupFile: backup.name })
  expect([restored.status, nameOfAnna()]).toEqual([200, 'Анна Соколова'])
  // Bytes have to survive the way into the copy and back as a Buffer, not as a plain object.
  expect(service.state.uploads.get(photo.id)).toEqual(photo)

  expect((await rename('Анна Лебедева')).status, 'she is still signed in').toBe(200)
  // The copy doesn't contain the backups themselves, so a restore neither removes the later one
  // nor adds any.
  expect(await list()).toHaveLength(planted + 2)
  // The note is written after the restore; written earlier, it would vanish with the rest of the
  // replaced state.
  expect(service.state.adminActivity[0]).toMatchObject({
    admin_id: '1',
    action: 'backup_restored',
    details: { file: backup.name },
  })
})

it('restores once, however often a lost reply is asked for', async () => {
  const service = await serviceForTest()
  const { token } = (
    await service.call('POST', '/admin/login', { body: { username: 'admin', password: 'Kivrel-admin-2026' } })
  ).body
  const [backupFile] = [...service.state.backups.keys()]
  const restore = (key: string) =>
    service.call('POST', '/admin/backup/restore', {
      token,
      body: { backupFile },
      headers: { 'Idempotency-Key': key },
    })
  await restore('first')
  // Marks the state after the first restore: if the repeated request restored again, this name
  // would be lost.
  service.state.users.get(idOf('anna'))!.full_name = 'Анна Новикова'
  expect((await restore('first')).body).toEqual({ success: true })
  expect(service.state.users.get(idOf('anna'))!.full_name).toBe('Анна Новикова')
  // A new key is a new wish, so this time the name goes back.
  await restore('second')
  expect(service.state.users.get(idOf('anna'))!.full_name).toBe('Анна Соколова')
})

it('lets nobody in whose account the backup doesn’t know', async () => {
  const service = await serviceForTest()
  const ask = await service.administrate()
  const { backup } = (await ask('POST', '/admin/backup/create')).body
  const account = { full_name: 'Пётр Ильин', email: 'petr@kivrel.example', password: 'Kivrel-admin-2026' }
  // Both of his accounts, as moderator and as driver, come after the copy, so the restore doesn't
  // find them in it.
  await ask('POST', '/admin/admins', { ...account, role: 'moderator' })
  const asPetr = await service.administrate(account.email)
  const driver = { ...account, phone: '+79110000099' }
  const { refreshToken } = (await service.call('POST', '/auth/register', { body: driver })).body.data

  await ask('POST', '/admin/backup/restore', { backupFile: backup.name })
  // Once she could have got his number, and he her rights.
  await ask('POST', '/admin/admins', { ...account, email: 'maria@kivrel.example', role: 'super_admin' })
  // His admin record is kept but marked as deleted, which holds its number so that the account
  // created above can't receive it. The driver's session is ended because its user is gone.
  expect((await asPetr('GET', '/admin/profile')).status).toBe(401)
  expect((await service.call('POST', '/auth/refresh', { body: { refreshToken } })).status).toBe(401)
})

it('leaves what goes on at the moment, and repeats what drivers have done since the backup', async () => {
  const service = await serviceForTest()
  const ask = await service.administrate()
  const [anna, olga] = [await service.join('anna'), await service.join('olga')]
  const callOlga = async () =>
    (await anna.call('POST', '/calls/initiate', { targetUserId: olga.id, callType: 'audio' })).body.callId
  const token = await service.signIn('anna')
  // Sends the same idempotency key each time, as a client does that repeats a request after a lost
  // reply.
  const askForHelp = async () => {
    const place = { latitude: 54.71, longitude: 20.51 }
    const body = { problem_type: 'battery', description: 'Сел аккумулятор, прикурите', amount: 700, ...place }
    const headers = { 'Idempotency-Key': 'the-same-wish' }
    return (await service.call('POST', '/help-requests', { token, body, headers })).body.data.id
  }

  // Still open when the copy is made and ended before the restore, so the copy holds it as
  // unfinished. Bringing it back would leave a call that nobody is in.
  const before = await callOlga()
  const pavel = service.state.users.get(idOf('pavel'))!
  // Online in the copy but offline at the restore: the present has to win.
  pavel.is_online = true
  const { backup } = (await ask('POST', '/admin/backup/create')).body
  pavel.is_online = false
  await anna.call('POST', `/calls/${before}/end`)
  const now = await callOlga()
  const lost = await askForHelp()
  await ask('POST', '/admin/backup/restore', { backupFile: backup.name })

  const { calls } = (await olga.call('GET', '/calls/active')).body
  expect(calls.map(({ callId }: { callId: string }) => callId)).toEqual([now])
  expect(service.state.requests.has(lost)).toBe(false)
  // The key was answered before the restore. If that success were still remembered, the reply
  // would name the lost request and no new one would be made.
  expect(service.state.requests.has(await askForHelp())).toBe(true)
  expect(service.state.users.get(idOf('pavel'))!.is_online).toBe(false)
})
