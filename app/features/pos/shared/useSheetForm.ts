import { useState } from 'react';

/**
 * What is typed into a sheet. It starts anew each time the sheet opens, and stays while the sheet closes.
 * `openFor` is false while it is closed; a sheet for one of many things names the one it is open for.
 */
export function useSheetForm<Values extends object>(
  openFor: string | boolean,
  start: () => Values,
) {
  const [values, setValues] = useState(start);
  const [openedFor, setOpenedFor] = useState(openFor);

  if (openFor !== openedFor) {
    setOpenedFor(openFor);
    if (openFor !== false) setValues(start());
  }
  function change(changed: Partial<Values> | ((now: Values) => Partial<Values>)) {
    setValues((now) => ({ ...now, ...(typeof changed === 'function' ? changed(now) : changed) }));
  }
  return [values, change] as const;
}
