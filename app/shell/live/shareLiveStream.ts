import { openLiveStream } from './openLiveStream.ts';

interface SharedStreamOptions<Name extends string> {
  /** Identifies the user and store. Tabs with the same audience share a stream. */
  audience: string;
  events: readonly Name[];
  /** Called for each event. `leads` is true only in the tab that has the stream. */
  onEvent: (name: Name, data: string, leads: boolean) => void;
  /** Called when this tab may have missed events. */
  onReturn: (leads: boolean) => void;
}

type Message<Name> = [name: Name, data: string] | 'return';

/**
 * Receives the server's events in all tabs of this device through one shared stream, because browsers open only six
 * connections to a server. The tab that was visible last has the stream, because phones suspend hidden tabs. It passes
 * the events on to the other tabs. Returns a function that stops receiving events.
 */
export function shareLiveStream<Name extends string>({
  audience,
  events,
  onEvent,
  onReturn,
}: SharedStreamOptions<Name>): () => void {
  // Old browsers, and pages opened without HTTPS, can't share a stream between tabs.
  if (!navigator.locks || !('BroadcastChannel' in globalThis)) {
    return openLiveStream({
      events,
      onEvent: (name, data) => onEvent(name, data, true),
      onChange: (hasMissed) => hasMissed && onReturn(true),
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

  /** Waits until no other tab has the stream. With `atOnce`, takes the stream away from the other tab. */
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
      onChange(hasMissed) {
        tellOtherTabs('return');
        // A page that has just been opened has loaded current data, so it has missed nothing.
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
