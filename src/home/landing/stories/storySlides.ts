const renditions = import.meta.glob<string>('../../pictures/story-*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
})

const slide = <Id extends string>(id: Id, picture: string) => ({
  id,
  small: renditions[`../../pictures/story-${picture}-432.webp`],
  large: renditions[`../../pictures/story-${picture}-864.webp`],
})

/** How Kivrel is used, from the call for help to the thanks. */
export const STORY_SLIDES = [
  slide('request', 'request'),
  slide('helper', 'helper'),
  slide('chat', 'chat'),
  slide('cityChats', 'city-chats'),
  slide('experience', 'experience'),
  slide('review', 'review'),
]
