import { lazy, Suspense, useState, useSyncExternalStore } from 'react';
import { hasToastWaiting, onToastWaiting } from './toast.ts';

const ToastList = lazy(() => import('./ToastList.tsx'));

export type ToastPosition = 'top-center' | 'top-right';

/** The place of all toasts: once per app. Costs nothing until the first one is raised. */
export function Toaster({ position = 'top-center' }: { position?: ToastPosition | undefined }) {
  const isWaiting = useSyncExternalStore(onToastWaiting, hasToastWaiting);
  const [isNeeded, setNeeded] = useState(false);
  if (isWaiting && !isNeeded) setNeeded(true);
  if (!isNeeded) return null;

  return (
    <Suspense>
      <ToastList position={position} />
    </Suspense>
  );
}
