import { useEffect, useState } from 'react';

/** Gives the action that leads to the first field at fault, as soon as the fields are on screen. */
export function useScrollToFirstError(areFieldsShown: boolean) {
  const [isWanted, setWanted] = useState(false);

  useEffect(() => {
    if (!isWanted || !areFieldsShown) return;
    setWanted(false);
    const field =
      document.querySelector<HTMLElement>('main [aria-invalid]') ??
      // What is wrong with a combination stands under the grid.
      document.querySelector<HTMLElement>('main [role=alert]');
    field?.scrollIntoView({ block: 'center' });
    field?.focus({ preventScroll: true });
  }, [isWanted, areFieldsShown]);

  return () => setWanted(true);
}
