import { type ReactNode, useState } from 'react';
import { Navigate, useSearchParams } from 'react-router';
import { useAuth } from './AuthProvider.tsx';
import { nextPath } from './nextPath.ts';

/** Sends people who are signed in already on into the app. */
export function GuestOnly({ children }: { children: ReactNode }) {
  const { me, sessionsOpened } = useAuth();
  const [params] = useSearchParams();
  const [openedBefore] = useState(sessionsOpened);

  // A page that has just opened the session itself is on its way to an address of its own.
  const isLeaving = sessionsOpened !== openedBefore;
  return me && !isLeaving ? <Navigate to={nextPath(params.get('next'))} replace /> : children;
}
