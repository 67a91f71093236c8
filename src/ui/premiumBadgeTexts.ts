import { defineTexts } from '@/lib/texts'

export default defineTexts('premiumBadge', {
  'diamond.label': ['Алмазный', 'Diamond'],
  'diamond.title': ['Алмазный статус — супер-VIP-помощник', 'Diamond status: super VIP helper'],
  'gold.label': ['Золотой', 'Gold'],
  'gold.title': ['Золотой статус — VIP-помощник', 'Gold status: VIP helper'],
  'silver.label': ['Серебряный', 'Silver'],
  'silver.title': ['Серебряный статус — проверенный помощник', 'Silver status: trusted helper'],
  'bronze.label': ['Бронзовый', 'Bronze'],
  'bronze.title': ['Бронзовый статус — надёжный помощник', 'Bronze status: reliable helper'],
})
