import IconBell from '~icons/ph/bell'
import IconCar from '~icons/ph/car-profile'
import IconChats from '~icons/ph/chats'
import IconPhone from '~icons/ph/device-mobile'
import IconLifebuoy from '~icons/ph/lifebuoy'
import IconMap from '~icons/ph/map-trifold'
import IconMoon from '~icons/ph/moon'
import IconRanking from '~icons/ph/ranking'
import IconStar from '~icons/ph/star'
import IconToolbox from '~icons/ph/toolbox'
import IconTrophy from '~icons/ph/trophy'
import IconUsers from '~icons/ph/users'
import type { Component } from 'vue'
import navigationTexts from '@/shell/navigationTexts'
import t from './featureTexts'

/** Each with its own tint, by which people find it again. */
const FEATURES = [
  { id: 'sos', texts: 'requests', icon: IconLifebuoy, tint: '#dc2626', to: '/create-request' },
  { id: 'map', texts: 'map', icon: IconMap, tint: '#2563eb', to: '/map' },
  { id: 'chats', texts: 'chats', icon: IconChats, tint: '#16a34a', to: '/chats' },
  { id: 'notifications', texts: 'push', icon: IconBell, tint: '#9333ea' },
  { id: 'rating', texts: 'rating', icon: IconStar, tint: '#eab308', to: '/profile' },
  { id: 'achievements', texts: 'achievements', icon: IconTrophy, tint: '#ea580c' },
  { id: 'friends', texts: 'friends', icon: IconUsers, tint: '#db2777', to: '/friends' },
  { id: 'leaderboard', texts: 'leaderboard', icon: IconRanking, tint: '#4f46e5', to: '/leaderboard' },
  { id: 'car-profile', texts: 'car', icon: IconCar, tint: '#0d9488', to: '/profile' },
  { id: 'skills', texts: 'skills', icon: IconToolbox, tint: '#0891b2', to: '/profile' },
  { id: 'pwa', texts: 'install', icon: IconPhone, tint: '#65a30d' },
  { id: 'theme', texts: 'theme', icon: IconMoon, tint: '#d97706' },
] as const

export interface Feature {
  id: string
  icon: Component
  tint: string
  /** Where it is; some are nowhere in particular. */
  to?: string
  name: string
  title: string
  subtitle: string
  location: string
  howTo: string
  tip: string
}

export const getGuideFeatures = (): Feature[] =>
  FEATURES.map(({ texts, ...feature }) => ({
    ...feature,
    name: texts === 'map' || texts === 'chats' ? navigationTexts(texts) : t(`${texts}.shortTitle`),
    title: t(`${texts}.title`),
    subtitle: t(`${texts}.subtitle`),
    location: t(`${texts}.location`),
    howTo: t(`${texts}.howTo`),
    tip: t(`${texts}.tip`),
  }))
