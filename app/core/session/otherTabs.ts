/** Tabs share the server's session. Whoever changes it tells the others, which then load it anew. */
const channelName = 'tv.session';

export function tellOtherTabs() {
  if (!('BroadcastChannel' in globalThis)) return;
  const channel = new BroadcastChannel(channelName);
  channel.postMessage('changed');
  channel.close();
}

/** Returns the function that stops listening. */
export function listenToOtherTabs(onChange: () => void): () => void {
  if (!('BroadcastChannel' in globalThis)) return () => {};
  const channel = new BroadcastChannel(channelName);
  channel.onmessage = onChange;
  return () => channel.close();
}
