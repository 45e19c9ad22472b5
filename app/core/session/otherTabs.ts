/** Tabs share the server's session. Whoever changes it tells the others whose it is now, if that is known. */
const channelName = 'tv.session';

export function tellOtherTabs(owner?: string) {
  if (!('BroadcastChannel' in globalThis)) return;
  const channel = new BroadcastChannel(channelName);
  channel.postMessage(owner);
  channel.close();
}

/** Returns the function that stops listening. */
export function listenToOtherTabs(onChange: (owner: string | undefined) => void): () => void {
  if (!('BroadcastChannel' in globalThis)) return () => {};
  const channel = new BroadcastChannel(channelName);
  channel.onmessage = ({ data }: MessageEvent<string | undefined>) => onChange(data);
  return () => channel.close();
}
