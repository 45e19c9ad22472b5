import type { LiveEvents } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { parseJson } from '#core/api/parseJson.ts';
import { apiUrl } from '#core/api/url.ts';

interface LiveStreamOptions<Name extends string> {
  events: readonly Name[];
  onEvent: (name: Name, data: string) => void;
  /** `hasMissed` something, after a loss or while the page was opening: it is not told again. */
  onReady: (hasMissed: boolean) => void;
}

const longestWaitSeconds = 60;

/**
 * Hears what the server tells the open pages of the current store, until the returned function is
 * called. A lost stream is opened again, after ever longer waits while that fails.
 */
export function openLiveStream<Name extends string>({
  events,
  onEvent,
  onReady,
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
    } catch {
      connectLater();
    }
  }

  function listen(source: EventSource) {
    stream = source;
    source.addEventListener('ready', ({ data }: MessageEvent<string>) => {
      const { quietMs = Infinity } = parseJson<LiveEvents['ready']>(data) ?? {};
      onReady(failures > 0 || quietMs < performance.now());
      failures = 0;
    });
    // Left alone, the browser would return with the same ticket, which opens one stream only.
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
