import type { SceneKey } from './weekdayScenes'

interface SceneCredit {
  key: SceneKey
  titleRu: string
  titleEn: string
  author: string
  sourcePage: string
  license: string
  /** A work in the public domain has none. */
  licenseUrl: string | null
}

/** Whoever adapts a scene from a photograph names it here. Those of today are drawn. */
export const SCENE_PHOTO_CREDITS: readonly SceneCredit[] = []
