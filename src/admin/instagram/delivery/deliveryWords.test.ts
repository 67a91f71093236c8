import { expect, it } from 'vitest'
import { instagramDeliveryErrorKey, instagramDeliveryTexts } from './deliveryWords'

it.each([
  ['INSTAGRAM_PROVIDER_REJECTED', /^Не опубликовано: Instagram отклонил/],
  ['INSTAGRAM_PUBLICATION_PROVIDER_UNAVAILABLE', /^Публикация не завершена\. Сохранена ошибка/],
  ['INSTAGRAM_PUBLICATION_QUOTA_EXHAUSTED', /^Лимит публикаций исчерпан/],
  ['INSTAGRAM_PUBLICATION_DUPLICATE', /^Этот материал уже опубликован/],
  ['INSTAGRAM_PUBLICATION_DUPLICATE_POLICY_INCOMPLETE', /^Не удалось проверить оригинал/],
  ['INSTAGRAM_PUBLICATION_LINEAGE_AMBIGUOUS', /^Не удалось проверить оригинал/],
  ['INSTAGRAM_OAUTH_REAUTH_REQUIRED', /подключите профиль/],
  ['STORIES_NOT_ADMITTED', /^Публикация Stories пока недоступна/],
  ['constructor', /^Не удалось выполнить проверку/],
  [null, /^Не удалось выполнить проверку/],
])('says why a post was refused with %s', (code, text) =>
  expect(instagramDeliveryTexts(instagramDeliveryErrorKey(code))).toMatch(text),
)
