import { type QueryKey, useQueryClient } from '@tanstack/react-query';
import type { LiveEvents } from '@torvi/contracts';
import { useEffect, useEffectEvent, useRef } from 'react';
import { parseJson } from '#core/api/parseJson.ts';
import { useMoney } from '#core/money/useMoney.ts';
import { outdate } from '#core/query/changedBy.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useToday } from '#core/session/useToday.ts';
import { type Effect, effects, type HandledLiveEvent, handledLiveEvents } from './effects.ts';
import { shareLiveStream } from './shareLiveStream.ts';

/** A sale that empties sixty shelves tells of each: what they change is read again once. */
const togetherMs = 300;

/** Keeps the open screens up to date with what happens elsewhere in the current store. */
export function useLiveEvents() {
  const client = useQueryClient();
  const { company, user } = useMe();
  const money = useMoney();
  const audience = `${user.id} ${company.id}`;

  /** Ten tabs that nobody sees would hold up the one at work: they read once they are looked at. */
  const readAgain = useEffectEvent((leads: boolean, queryKey: QueryKey = []) => {
    const refetchType = leads || document.visibilityState === 'visible' ? 'active' : 'none';
    outdate(client, { queryKey, refetchType });
  });

  // When the day changes, everything is read again: the server works out "Hoje" and "Este mês" by its own day.
  const today = useToday();
  const readOn = useRef(today);
  useEffect(() => {
    if (readOn.current !== today) readAgain(false);
    readOn.current = today;
  }, [today]);

  const waiting = useRef(new Map<QueryKey, boolean>());
  function readSoon(leads: boolean, queryKey: QueryKey) {
    const { current: keys } = waiting;
    if (keys.size === 0) {
      setTimeout(() => {
        for (const [key, led] of keys) readAgain(led, key);
        keys.clear();
      }, togetherMs);
    }
    keys.set(queryKey, leads);
  }

  const follow = useEffectEvent(
    <Name extends HandledLiveEvent>(name: Name, text: string, leads: boolean) => {
      const { outdated, announce }: Effect<LiveEvents[Name]> = effects[name];
      if (announce) {
        // Shops that never chose hear it.
        const hasSound = company.settings.general.soundOnNewOrder !== false;
        const data = parseJson<LiveEvents[Name]>(text);
        if (!data) return;
        announce(data, leads ? { userId: user.id, hasSound, money } : null);
      }
      for (const queryKey of outdated) readSoon(leads, queryKey);
    },
  );

  useEffect(
    () =>
      shareLiveStream({
        audience,
        events: handledLiveEvents,
        onEvent: (name, text, leads) => follow(name, text, leads),
        onReturn: (leads) => readAgain(leads),
      }),
    [audience],
  );
}
