import { useState } from 'react';
import { useAuth } from './AuthProvider.tsx';

/** True once the page that asks has opened a session itself: it is on its way to its own address. */
export function useHasJustSignedIn(): boolean {
  const { sessionsOpened } = useAuth();
  const [openedBefore] = useState(sessionsOpened);
  return sessionsOpened !== openedBefore;
}
