import { useLayoutEffect } from 'react';
import { useMe } from '../session/AuthProvider.tsx';
import { usePrivacyStore } from './usePrivacyStore.ts';

/** The store that was opened last, since the app started. */
let openedStore: string | undefined;

/** Stores may ask that amounts are hidden whenever they are opened. Later the user's switch counts. */
export function useHideValuesByDefault() {
  const { company } = useMe();
  const { hideValuesByDefault } = company.settings.general;

  // Before the first paint: an amount must not even flash.
  useLayoutEffect(() => {
    if (openedStore === company.id) return;
    openedStore = company.id;
    if (hideValuesByDefault) usePrivacyStore.setState({ hidden: true });
  }, [company.id, hideValuesByDefault]);
}
