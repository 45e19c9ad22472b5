import { isTextEntry } from '@torvi/ui';
import { useEffect, useState } from 'react';

/** Whether someone is typing, and the on-screen keyboard takes half of the screen. */
export function useTextEntryFocused(): boolean {
  const [isFocused, setFocused] = useState(false);
  useEffect(() => {
    const update = () => setFocused(isTextEntry(document.activeElement));
    // Between two fields nothing has the focus for a moment.
    const updateLater = () => setTimeout(update);
    document.addEventListener('focusin', update);
    document.addEventListener('focusout', updateLater);
    return () => {
      document.removeEventListener('focusin', update);
      document.removeEventListener('focusout', updateLater);
    };
  }, []);
  return isFocused;
}
