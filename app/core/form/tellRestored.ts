import { toast } from '@torvi/ui';

const id = 'restored';

/** Tells the user that unsaved work has come back. Returns a function that closes the message. */
export function tellRestored(): () => void {
  toast.info('O que você digitava está de volta.', { id });
  return () => toast.dismiss(id);
}
