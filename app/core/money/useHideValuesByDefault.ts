import { useQuery } from '@tanstack/react-query';
import { useLayoutEffect } from 'react';
import { useMe } from '../session/AuthProvider.tsx';
import { meQuery } from '../session/sessionCache.ts';
import { usePrivacyStore } from './usePrivacyStore.ts';

/** The store that was opened last, since the app started, and what it asked for. */
let opened = { storeId: '', hides: false, isSure: false };

/** Stores may ask that amounts are hidden whenever they are opened. Later the user's switch counts. */
export function useHideValuesByDefault() {
  const { company } = useMe();
  const storeId = company.id;
  const hides = company.settings.general.hideValuesByDefault;
  const { dataUpdatedAt } = useQuery({ ...meQuery, enabled: false });
  /** What the device remembers of an earlier day may be different by now. */
  const isSure = dataUpdatedAt >= performance.timeOrigin;

  // Before the first paint: an amount must not even flash.
  useLayoutEffect(() => {
    const isDecided = opened.storeId === storeId && (opened.isSure || opened.hides === hides);
    opened = { storeId, hides, isSure };
    if (hides && !isDecided) usePrivacyStore.setState({ hidden: true });
  }, [storeId, hides, isSure]);
}
