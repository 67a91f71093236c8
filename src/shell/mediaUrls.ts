export {
  /** For pictures of people and cars. */
  resolveMediaUrl as resolveAvatarUrl,
  /** For what is attached to messages, and other media. */
  resolveMediaUrl as resolveAssetUrl,
} from '@/server/apiAddress'
