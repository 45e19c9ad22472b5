import { useEffect, useState } from 'react';

/**
 * Returns a function that scrolls to the first field with an error and focuses it, as soon as the fields are on screen.
 */
export function useScrollToFirstError(areFieldsShown: boolean) {
  const [isWanted, setWanted] = useState(false);

  useEffect(() => {
    if (!isWanted || !areFieldsShown) return;
    setWanted(false);
    const field =
      document.querySelector<HTMLElement>('main [aria-invalid]') ??
      // Errors of single variants are shown below the grid, not in a field.
      document.querySelector<HTMLElement>('main [role=alert]');
    field?.scrollIntoView({ block: 'center' });
    field?.focus({ preventScroll: true });
  }, [isWanted, areFieldsShown]);

  return () => setWanted(true);
}
