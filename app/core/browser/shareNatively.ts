type ShareOutcome = 'shared' | 'canceled' | 'unavailable';

export const canShareNatively = () => typeof navigator.share === 'function';

/** Opens the device's own share sheet. `unavailable`: the caller has to offer another way to share. */
export async function shareNatively(content: ShareData): Promise<ShareOutcome> {
  if (!canShareNatively()) return 'unavailable';
  try {
    await navigator.share(content);
    return 'shared';
  } catch (failure) {
    const isClosed = failure instanceof DOMException && failure.name === 'AbortError';
    return isClosed ? 'canceled' : 'unavailable';
  }
}
