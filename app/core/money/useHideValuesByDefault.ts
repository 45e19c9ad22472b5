import { useQuery } from '@tanstack/react-query';
import { useLayoutEffect } from 'react';
import { useMe } from '../session/AuthProvider.tsx';
import { meQuery } from '../session/sessionCache.ts';
import { usePrivacyStore } from './usePrivacyStore.ts';

/**
 * Value of the store's setting when it was last applied. `isSure`: it came from the server, not from the device's
 * cache.
 */
let opened: { hides: boolean; isSure: boolean } | undefined;

/** Hides amounts when the app opens a store whose settings ask for that. Afterwards, the user can show them. */
export function useHideValuesByDefault() {
  const hides = useMe().company.settings.general.hideValuesByDefault;
  const { dataUpdatedAt } = useQuery({ ...meQuery, enabled: false });
  /** False while the setting comes from the device's cache, which may be outdated. */
  const isSure = dataUpdatedAt >= performance.timeOrigin;

  // Runs before the first paint, so that no amount is visible even for a moment.
  useLayoutEffect(() => {
    const isDecided = opened?.isSure || opened?.hides === hides;
    opened = { hides, isSure };
    if (hides && !isDecided) usePrivacyStore.setState({ hidden: true });
  }, [hides, isSure]);
}
