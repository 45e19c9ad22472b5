import { formatNumber } from '@torvi/contracts';

/** Describes how much more often two products sell together than by chance. A lift of 1 means exactly as often. */
export function liftText(lift: number): string {
  const howOften =
    lift >= 1.5 ? `${formatNumber(lift)} vezes mais` : lift >= 1 ? 'um pouco mais' : 'menos';
  return `Saem juntas ${howOften} do que o acaso explicaria`;
}
