import { useQuery } from '@tanstack/react-query';
import { useLayoutEffect } from 'react';
import { useMe } from '../session/AuthProvider.tsx';
import { meQuery } from '../session/sessionCache.ts';
import { usePrivacyStore } from './usePrivacyStore.ts';

/** What the store asked for when it was last looked at. */
let opened: { hides: boolean; isSure: boolean } | undefined;

/** Stores may ask that amounts are hidden whenever they are opened. Later the user's switch counts. */
export function useHideValuesByDefault() {
  const hides = useMe().company.settings.general.hideValuesByDefault;
  const { dataUpdatedAt } = useQuery({ ...meQuery, enabled: false });
  /** What the device remembers of an earlier day may be different by now. */
  const isSure = dataUpdatedAt >= performance.timeOrigin;

  // Before the first paint: an amount must not even flash.
  useLayoutEffect(() => {
    const isDecided = opened?.isSure || opened?.hides === hides;
    opened = { hides, isSure };
    if (hides && !isDecided) usePrivacyStore.setState({ hidden: true });
  }, [hides, isSure]);
}
