import type { CoverageStatus } from '@torvi/contracts';
import { urgentCount } from '../../shared/coverageStatuses.ts';
import { intelligenceHref } from '../../tabs.ts';

type Counts = Readonly<Record<CoverageStatus, number>>;

/** To what has to be bought first, while there is any. */
export function coverageLink(counts: Counts | undefined) {
  if (!counts || urgentCount(counts) === 0) {
    return { to: intelligenceHref('estoque'), cta: 'Ver o estoque' };
  }
  const filtro: CoverageStatus = counts.ruptura > 0 ? 'ruptura' : 'critico';
  return { to: intelligenceHref('estoque', { filtro }), cta: 'Ver o que repor' };
}
