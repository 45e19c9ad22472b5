import type { CoverageStatus } from '@torvi/contracts';
import { urgentCount } from '../../shared/coverageStatuses.ts';
import { intelligenceHref } from '../../tabs.ts';

type Counts = Readonly<Record<CoverageStatus, number>>;

/**
 * Returns a link to the stock tab. If products are sold out or nearly so, the link filters by the more urgent of these
 * two statuses.
 */
export function coverageLink(counts: Counts | undefined) {
  if (!counts || urgentCount(counts) === 0) {
    return { to: intelligenceHref('estoque'), cta: 'Ver o estoque' };
  }
  const filtro: CoverageStatus = counts.ruptura > 0 ? 'ruptura' : 'critico';
  return { to: intelligenceHref('estoque', { filtro }), cta: 'Ver o que repor' };
}
