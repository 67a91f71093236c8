import { defineTexts } from '@/lib/texts'
import { truncateUserText } from '../../frame/inShort'
import type { AdminUser } from './adminUser'

/** What people and their Premium are called, wherever operators read of them. */
const t = defineTexts('adminUsers', {
  'value.user': ['Пользователь', 'User'],
  'premium.none': ['Без статуса', 'No status'],
  'premium.bronze': ['Бронзовый', 'Bronze'],
  'premium.silver': ['Серебряный', 'Silver'],
  'premium.gold': ['Золотой', 'Gold'],
  'premium.diamond': ['Алмазный', 'Diamond'],
})

export const nameOf = ({ full_name, email }: Pick<AdminUser, 'full_name' | 'email'>) =>
  truncateUserText(full_name ?? email ?? '') || t('value.user')
export const premiumName = (tier: AdminUser['premium_status']) => t(`premium.${tier ?? 'none'}`)
