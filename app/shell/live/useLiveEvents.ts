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

/**
 * Time in milliseconds during which events are collected, so that the changed data is loaded again only once. A single
 * sale may change the stock of sixty products, and the server sends an event for each.
 */
const togetherMs = 300;

/** Updates the open screens when something changes elsewhere in the current store. */
export function useLiveEvents() {
  const client = useQueryClient();
  const { company, user } = useMe();
  const money = useMoney();
  const audience = `${user.id} ${company.id}`;

  /**
   * Marks cached data as outdated. Hidden tabs load it only once they are visible, so that they don't slow down the tab
   * in use.
   */
  const readAgain = useEffectEvent((leads: boolean, queryKey: QueryKey = []) => {
    const refetchType = leads || document.visibilityState === 'visible' ? 'active' : 'none';
    outdate(client, { queryKey, refetchType });
  });

  // Loads all data again when the day changes, because the server's figures for periods such as "Hoje" depend on the
  // day.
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
        // The sound is on unless the store has turned it off.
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
