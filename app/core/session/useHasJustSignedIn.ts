import { useState } from 'react';
import { useAuth } from './AuthProvider.tsx';

/** Tells whether the current page has opened a session itself. Such a page also chooses where to go next. */
export function useHasJustSignedIn(): boolean {
  const { sessionsOpened } = useAuth();
  const [openedBefore] = useState(sessionsOpened);
  return sessionsOpened !== openedBefore;
}
