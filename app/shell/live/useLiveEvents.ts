import { useQueryClient } from '@tanstack/react-query';
import type { LiveEvents } from '@torvi/contracts';
import { useEffect, useEffectEvent } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { type Effect, effects, type ToldEvent, toldEvents } from './effects.ts';
import { openLiveStream } from './openLiveStream.ts';

/** Keeps the open screens up to date with what happens elsewhere in the current store. */
export function useLiveEvents() {
  const client = useQueryClient();
  const { company } = useMe();
  const money = useMoney();

  const follow = useEffectEvent(<Name extends ToldEvent>(name: Name, text: string) => {
    const { outdated, announce }: Effect<LiveEvents[Name]> = effects[name];
    if (announce) {
      // Shops that never chose hear it.
      const hasSound = company.settings.general.soundOnNewOrder !== false;
      const data = parse<LiveEvents[Name]>(text);
      if (!data) return;
      announce(data, { hasSound, money });
    }
    for (const queryKey of outdated) void client.invalidateQueries({ queryKey });
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: a stream belongs to the store that was open
  useEffect(
    () =>
      openLiveStream({
        events: toldEvents,
        onEvent: (name, text) => follow(name, text),
        onReturn: () => void client.invalidateQueries(),
      }),
    [company.id, client],
  );
}

/** Null for what is no JSON. */
function parse<Data>(text: string): Data | null {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}
