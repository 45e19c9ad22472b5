import type { LiveEvents } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { isRefusal } from '#core/api/errors.ts';
import { parseJson } from '#core/api/parseJson.ts';
import { apiUrl } from '#core/api/url.ts';

interface LiveStreamOptions<Name extends string> {
  events: readonly Name[];
  onEvent: (name: Name, data: string) => void;
  /**
   * Called when the stream is open, or when the server refuses it because the user has lost access. `hasMissed`: events
   * may have been missed, and won't be sent again.
   */
  onChange: (hasMissed: boolean) => void;
}

const longestWaitSeconds = 60;

/**
 * Receives the server's events for the current store. If the connection is lost, reconnects after increasing delays.
 * Returns a function that closes the stream.
 */
export function openLiveStream<Name extends string>({
  events,
  onEvent,
  onChange,
}: LiveStreamOptions<Name>): () => void {
  let isStopped = false;
  let failures = 0;
  let stream: EventSource | undefined;
  let nextAttempt: ReturnType<typeof setTimeout> | undefined;

  async function connect() {
    try {
      const { ticket } = await api.post<{ ticket: string }>('/events/ticket', undefined, {
        silent: true,
        once: true,
      });
      if (!isStopped) listen(new EventSource(apiUrl('/events', { ticket })));
    } catch (failure) {
      if (!isStopped && isRefusal(failure)) onChange(true);
      connectLater();
    }
  }

  function listen(source: EventSource) {
    stream = source;
    source.addEventListener('ready', ({ data }: MessageEvent<string>) => {
      const { quietMs = Infinity } = parseJson<LiveEvents['ready']>(data) ?? {};
      onChange(failures > 0 || quietMs < performance.now());
      failures = 0;
    });
    // The stream is closed because the browser would reconnect with the same ticket, which is valid only once.
    source.addEventListener('error', () => {
      source.close();
      connectLater();
    });
    for (const name of events) {
      source.addEventListener(name, ({ data }: MessageEvent<string>) => onEvent(name, data));
    }
  }

  function connectLater() {
    if (isStopped) return;
    failures += 1;
    const seconds = Math.min(longestWaitSeconds, 2 ** Math.min(failures, 6));
    nextAttempt = setTimeout(connect, seconds * 1_000);
  }

  void connect();
  return () => {
    isStopped = true;
    clearTimeout(nextAttempt);
    stream?.close();
  };
}
