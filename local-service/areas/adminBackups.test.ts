import { expect, it } from 'vitest'
import { idOf } from '../demo'
import { serviceForTest } from '../testing'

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
  expect((await ask('POST', '/admin/backup/create')).body.backup.name, 'in the same second').not.toBe(
    backup.name,
  )
  expect(await list()).toHaveLength(planted + 2)

  await rename('Анна Новикова')
  expect(nameOfAnna()).toBe('Анна Новикова')
  const restored = await ask('POST', '/admin/backup/restore', { backupFile: backup.name })
  expect([restored.status, nameOfAnna()]).toEqual([200, 'Анна Соколова'])
  expect(service.state.uploads.get(photo.id)).toEqual(photo)

  expect((await rename('Анна Лебедева')).status, 'she is still signed in').toBe(200)
  expect(await list()).toHaveLength(planted + 2)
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
  service.state.users.get(idOf('anna'))!.full_name = 'Анна Новикова'
  expect((await restore('first')).body).toEqual({ success: true })
  expect(service.state.users.get(idOf('anna'))!.full_name).toBe('Анна Новикова')
  await restore('second')
  expect(service.state.users.get(idOf('anna'))!.full_name).toBe('Анна Соколова')
})
