import { openLiveStream } from './openLiveStream.ts';

interface SharedStreamOptions<Name extends string> {
  /** Tabs with the same one share a stream. */
  audience: string;
  events: readonly Name[];
  /** `leads` in one tab of the device. */
  onEvent: (name: Name, data: string, leads: boolean) => void;
  /** Something may have been told that this tab has not heard. */
  onReturn: (leads: boolean) => void;
}

type Message<Name> = [name: Name, data: string] | 'return';

/**
 * Lets all tabs of this device hear the server through one stream, until the returned function is called:
 * browsers open only six connections to a server. The tab that was looked at last has the stream, because
 * phones put the others to sleep, and passes on what it hears.
 */
export function shareLiveStream<Name extends string>({
  audience,
  events,
  onEvent,
  onReturn,
}: SharedStreamOptions<Name>): () => void {
  // Missing in old browsers, and on pages that come without HTTPS.
  if (!navigator.locks || !('BroadcastChannel' in globalThis)) {
    return openLiveStream({
      events,
      onEvent: (name, data) => onEvent(name, data, true),
      onReady: (hasMissed) => hasMissed && onReturn(true),
    });
  }

  const channel = `tv.live ${audience}`;
  const otherTabs = new BroadcastChannel(channel);
  const tellOtherTabs = (message: Message<Name>) => otherTabs.postMessage(message);
  otherTabs.onmessage = ({ data: message }: MessageEvent<Message<Name>>) => {
    if (message === 'return') onReturn(false);
    else onEvent(...message, false);
  };

  let turn = new AbortController();
  let leads = false;

  /** Waits until no other tab has the stream, or takes it from the one that has. */
  function takeTurn({ atOnce, isFirst = false }: { atOnce: boolean; isFirst?: boolean }) {
    turn.abort();
    turn = new AbortController();
    const { signal } = turn;
    navigator.locks
      .request(channel, atOnce ? { steal: true } : { signal }, () => lead(signal, isFirst))
      .catch(({ name }: DOMException) => {
        const isTaken = name === 'AbortError' && !signal.aborted;
        if (isTaken) takeTurn({ atOnce: false });
      });
  }

  async function lead(signal: AbortSignal, isFirst: boolean) {
    if (signal.aborted) return;
    leads = true;
    const close = openLiveStream({
      events,
      onEvent(name, data) {
        tellOtherTabs([name, data]);
        onEvent(name, data, true);
      },
      onReady(hasMissed) {
        tellOtherTabs('return');
        // A page that has just been opened has read all that was told before.
        if (hasMissed || !isFirst) onReturn(true);
      },
    });
    await new Promise((end) => signal.addEventListener('abort', end));
    leads = false;
    close();
  }

  const isSeen = () => document.visibilityState === 'visible';
  const followEyes = () => {
    if (isSeen() && !leads) takeTurn({ atOnce: true });
  };
  takeTurn({ atOnce: isSeen(), isFirst: true });
  document.addEventListener('visibilitychange', followEyes);
  return () => {
    document.removeEventListener('visibilitychange', followEyes);
    turn.abort();
    otherTabs.close();
  };
}
