import { defineTexts } from '@/lib/texts'
import { settings } from '@/settings'

/** What Kivrel says of itself, here and on the landing page. */
export const aboutTexts = defineTexts('about', {
  eyebrow: ['Взаимопомощь водителей', 'Drivers help each other'],
  heading: ['На дороге никто не остаётся один', 'Nobody is left alone on the road'],
  body: [
    'Kivrel — бесплатный сервис взаимопомощи. Сел аккумулятор, спустило колесо, кончилось топливо: создайте заявку, и её увидят водители поблизости. Вы сами выбираете, чью помощь принять, и видите, как человек едет к вам.',
    'Kivrel is a free service where drivers help each other. Flat battery, flat tyre, empty tank? Create a request, and drivers nearby will see it. You choose whose help to accept, and can watch them on their way to you.',
  ],
  thanks: [
    'Помогать можно и бесплатно, и за вознаграждение, о котором вы договорились. Сервис ничего не берёт себе.',
    'People help for free or for a reward you agree on. The service takes no cut.',
  ],
  requestAction: ['Попросить о помощи', 'Ask for help'],
  helpAction: ['Открыть карту', 'Open map'],
  communityTitle: ['Сообщества Kivrel', 'Kivrel communities'],
  communityAction: ['Наши сообщества', 'Our communities'],
  appTitle: ['Приложение', 'The app'],
  telegram: ['Группа в Telegram', 'Telegram group'],
  max: ['Новости в MAX', 'News on MAX'],
  instagram: ['Instagram Kivrel', 'Kivrel on Instagram'],
})

/** In the order in which they are shown; only those that have an address. */
export const COMMUNITY_LINK_KEYS = (['telegram', 'max', 'instagram'] as const).filter(
  key => settings.links[key],
)
