/** Ends the browser's own subscription; true when there is none any more. */
export async function unsubscribeWebPush({
  deleteProviderToken,
  getSubscription,
}: {
  deleteProviderToken?: () => Promise<unknown>
  getSubscription: () => Promise<PushSubscription | null | undefined>
}): Promise<boolean> {
  try {
    await deleteProviderToken?.().catch(() => {})
    const subscription = await getSubscription()
    return subscription ? await subscription.unsubscribe() : true
  } catch {
    return false
  }
}
