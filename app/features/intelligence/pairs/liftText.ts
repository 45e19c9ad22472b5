import { formatNumber } from '@torvi/contracts';

/** How much more often than by chance two products go together. */
export function liftText(lift: number): string {
  const howOften =
    lift >= 1.5 ? `${formatNumber(lift)} vezes mais` : lift >= 1 ? 'um pouco mais' : 'menos';
  return `Saem juntas ${howOften} do que o acaso explicaria`;
}
