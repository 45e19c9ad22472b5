import type { CoverageStatus } from '@torvi/contracts';
import { urgentCount } from '../../shared/coverageStatuses.ts';
import { intelligenceHref } from '../../tabs.ts';

type Counts = Readonly<Record<CoverageStatus, number>>;

/**
 * Returns a link to the stock tab, filtered by sold-out variants. If there are none, the filter is for variants that
 * will be sold out within a week. Without such variants either, the link has no filter.
 */
export function coverageLink(counts: Counts | undefined) {
  if (!counts || urgentCount(counts) === 0) {
    return { to: intelligenceHref('estoque'), cta: 'Ver o estoque' };
  }
  const filtro: CoverageStatus = counts.ruptura > 0 ? 'ruptura' : 'critico';
  return { to: intelligenceHref('estoque', { filtro }), cta: 'Ver o que repor' };
}
