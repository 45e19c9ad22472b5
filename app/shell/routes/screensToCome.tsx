import { toCome } from './toCome.tsx';

/** Addresses whose screens are not built yet. Each leaves this list when its screen arrives. */
export const screensToCome = toCome(`
  inteligencia
`);
