/** Opens a URL in a new tab. A `tel:` URL starts a phone call instead. */
export function openLink(address: string) {
  if (address.startsWith('tel:')) location.assign(address);
  else window.open(address, '_blank', 'noopener,noreferrer');
}

/**
 * Opens a URL that has to be requested first. The new tab opens at once, since browsers block tabs that open after a
 * wait. If it is blocked anyway, the URL opens in the current tab.
 */
export async function openAsyncUrl(requestUrl: () => Promise<string>): Promise<void> {
  const tab = window.open('', '_blank');
  try {
    const url = await requestUrl();
    if (!tab) {
      location.assign(url);
      return;
    }
    tab.opener = null;
    tab.location.replace(url);
  } catch (error) {
    tab?.close();
    throw error;
  }
}
