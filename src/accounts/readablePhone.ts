/** A stored number in groups, as people compare and dictate it. Others than Russian ones stay as they are. */
export const readablePhone = (phone?: string | null): string =>
  phone?.replace(/^(\+7)(\d{3})(\d{3})(\d{2})(\d{2})$/, '$1\u00a0$2\u00a0$3-$4-$5') ?? ''
