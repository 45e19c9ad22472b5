type ShareOutcome = 'shared' | 'canceled' | 'unavailable';

export const canShareNatively = () => typeof navigator.share === 'function';

/** Opens the device's own share sheet. Where that can't be, the caller offers another way. */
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
