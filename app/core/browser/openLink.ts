/** Opens another site or app in a new tab. A phone number is dialled instead. */
export function openLink(address: string) {
  if (address.startsWith('tel:')) location.assign(address);
  else window.open(address, '_blank', 'noopener,noreferrer');
}

/**
 * Opens an address that the server has yet to tell. The tab opens at once: after the wait, browsers would
 * take it for an unwanted one. Where they refuse it even so, this page leads there.
 */
export async function openAsyncUrl(findAddress: () => Promise<string>): Promise<void> {
  const tab = window.open('', '_blank');
  try {
    const address = await findAddress();
    if (!tab) {
      location.assign(address);
      return;
    }
    tab.opener = null;
    tab.location.replace(address);
  } catch (error) {
    tab?.close();
    throw error;
  }
}
