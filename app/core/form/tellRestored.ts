import { toast } from '@torvi/ui';

export const restoredToast = 'restored';

/**
 * Tells the user that unsaved work has come back. With a warning, the message stays until the user closes it. Returns a
 * function that closes the message.
 */
export function tellRestored(warning?: string): () => void {
  toast.info('O que você digitava está de volta.', {
    id: restoredToast,
    ...(warning && { description: warning, duration: Number.POSITIVE_INFINITY }),
  });
  return () => toast.dismiss(restoredToast);
}
