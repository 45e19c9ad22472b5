import { toast } from '@torvi/ui';

export const restoredToast = 'restored';

/** Tells the user that unsaved work has come back. Returns a function that closes the message. */
export function tellRestored(): () => void {
  toast.info('O que você digitava está de volta.', { id: restoredToast });
  return () => toast.dismiss(restoredToast);
}
