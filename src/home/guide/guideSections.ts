import IconBell from '~icons/ph/bell'
import IconBuildings from '~icons/ph/buildings'
import IconCrosshair from '~icons/ph/crosshair-simple'
import IconEnvelope from '~icons/ph/envelope-simple'
import IconGlobe from '~icons/ph/globe'
import IconGps from '~icons/ph/gps'
import IconHand from '~icons/ph/hand-palm'
import IconTip from '~icons/ph/lightbulb'
import IconLifebuoy from '~icons/ph/lifebuoy'
import IconMicrophone from '~icons/ph/microphone'
import IconStar from '~icons/ph/star'
import IconReady from '~icons/ph/toggle-right'
import IconUser from '~icons/ph/user'
import type { Component } from 'vue'
import navigationTexts from '@/shell/navigationTexts'
import type { Tone } from '@/ui/tone'
import t from './guideTexts'

/** One thing that a chapter explains. */
export interface GuidePoint {
  title: string
  text: string
  /** Without one it is a step, and has a number. */
  icon?: Component
  /** The colour in which the map shows it. */
  tone?: Tone
}

export interface GuideSectionData {
  id: string
  name: string
  title: string
  intro?: string
  points: GuidePoint[]
  /** What is good to know besides. */
  aside?: GuidePoint
  examples?: { title: string; names: string[] }
}

/** In the language of the moment, as are the features. */
export const getGuideSections = (): GuideSectionData[] => [
  {
    id: 'start',
    name: t('section.start'),
    title: t('welcome'),
    intro: t('platform'),
    points: [
      { title: t('profile.title'), text: t('profile.body') },
      { title: t('readyTitle'), text: t('readyBody') },
      { title: t('notifyTitle'), text: t('notifyBody') },
    ],
  },
  {
    id: 'need-help',
    name: t('section.needHelp'),
    title: t('getHelp'),
    points: [
      { title: t('step1.title'), text: t('step1.body') },
      { title: t('step2.title'), text: t('step2.body') },
      { title: t('step3.title'), text: t('step3.body') },
      { title: t('step4.title'), text: t('step4.body') },
      { title: t('step5.title'), text: t('step5.body') },
    ],
    aside: { icon: IconTip, title: t('tip.title'), text: t('tip.body') },
  },
  {
    id: 'help-others',
    name: t('section.giveHelp'),
    title: t('becomeHelper'),
    points: [
      { icon: IconReady, title: t('helper.activateTitle'), text: t('helper.activateBody') },
      { icon: IconBell, title: t('helper.notifyTitle'), text: t('helper.notifyBody') },
      { icon: IconHand, title: t('helper.respondTitle'), text: t('helper.respondBody') },
      { icon: IconStar, title: t('helper.reviewTitle'), text: t('helper.reviewBody') },
    ],
    examples: {
      title: t('achievements.title'),
      names: [
        t('achievement.first'),
        t('achievement.reliable'),
        t('achievement.experienced'),
        t('achievement.master'),
        t('achievement.legend'),
      ],
    },
  },
  {
    id: 'map',
    name: navigationTexts('map'),
    title: t('map.title'),
    points: [
      { icon: IconUser, tone: 'success', title: t('map.green'), text: t('map.greenBody') },
      { icon: IconLifebuoy, tone: 'danger', title: t('map.red'), text: t('map.redBody') },
      { icon: IconCrosshair, tone: 'brand', title: t('map.you'), text: t('map.youBody') },
    ],
    aside: { icon: IconGps, title: t('geo.title'), text: t('geo.body') },
  },
  {
    id: 'chats',
    name: navigationTexts('chats'),
    title: t('chat.title'),
    points: [
      { icon: IconGlobe, title: navigationTexts('globalChat'), text: t('chat.globalBody') },
      { icon: IconBuildings, title: navigationTexts('cityChats'), text: t('chat.cityBody') },
      { icon: IconEnvelope, title: t('chat.direct'), text: t('chat.directBody') },
      { icon: IconMicrophone, title: t('chat.voice'), text: t('chat.voiceBody') },
    ],
  },
  {
    id: 'features',
    name: t('section.features'),
    title: t('features.title'),
    intro: t('features.hint'),
    points: [],
  },
]
