import type { ReactNode } from 'react';
import { Navigate, useSearchParams } from 'react-router';
import { useAuth } from './AuthProvider.tsx';
import { nextPath } from './nextPath.ts';
import { useIsEntering } from './useIsEntering.ts';

/** Sends people who are signed in already on into the app. */
export function GuestOnly({ children }: { children: ReactNode }) {
  const { me } = useAuth();
  const [params] = useSearchParams();
  const isEntering = useIsEntering();

  return me && !isEntering ? <Navigate to={nextPath(params.get('next'))} replace /> : children;
}
