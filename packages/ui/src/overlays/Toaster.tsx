import { useState, useSyncExternalStore } from 'react';
import { late } from '../lib/late.tsx';
import { hasToastWaiting, onToastWaiting } from './toast.ts';

const ToastList = late(async () => (await import('./ToastList.tsx')).ToastList);

export type ToastPosition = 'top-center' | 'top-right';

/** Fetches the code of toasts before the first one is raised. */
export const loadToasts = ToastList.load;

/** The place of all toasts: once per app. Costs nothing until the first one is raised. */
export function Toaster({ position = 'top-center' }: { position?: ToastPosition | undefined }) {
  const isWaiting = useSyncExternalStore(onToastWaiting, hasToastWaiting);
  const [isNeeded, setNeeded] = useState(false);
  if (isWaiting && !isNeeded) setNeeded(true);
  return isNeeded && <ToastList position={position} />;
}
