import { useEffect, useState, useSyncExternalStore } from 'react';
import { late } from '../lib/late.tsx';
import type { ToastPosition } from './ToastList.tsx';
import { lastToastWaiting, onToastWaiting, toast } from './toast.ts';

const ToastList = late(async () => (await import('./ToastList.tsx')).ToastList, <PlainToast />);

/** Loads the code of toasts in advance, so that the first toast appears without delay. */
export const loadToasts = ToastList.load;

/** Shows the toasts of the whole app. Render it once. Its code is loaded with the first toast. */
export function Toaster({ position = 'top-center' }: { position?: ToastPosition | undefined }) {
  const isWaiting = useSyncExternalStore(onToastWaiting, lastToastWaiting) !== undefined;
  const [isNeeded, setNeeded] = useState(false);
  if (isWaiting && !isNeeded) setNeeded(true);
  return isNeeded && <ToastList position={position} />;
}

/**
 * Shows the latest toast in a simple form while the code of toasts is missing, for example because the connection was
 * lost.
 */
function PlainToast() {
  const last = useSyncExternalStore(onToastWaiting, lastToastWaiting);
  useEffect(() => {
    if (!last) return;
    const timer = setTimeout(() => toast.dismiss(last.id), 5_000);
    return () => clearTimeout(timer);
  }, [last]);
  if (!last) return null;
  const { id, title, description, action } = last;
  return (
    <output
      key={id}
      className="fixed inset-x-4 top-42 z-toast mx-auto w-fit animate-appear rounded-xl border border-line bg-elevated px-4 py-3 text-label font-semibold shadow-float [animation-delay:500ms]"
    >
      {title} {description}{' '}
      {action && (
        <button
          type="button"
          className="text-primary-strong"
          onClick={() => {
            action.onClick();
            toast.dismiss(id);
          }}
        >
          {action.label}
        </button>
      )}
    </output>
  );
}
