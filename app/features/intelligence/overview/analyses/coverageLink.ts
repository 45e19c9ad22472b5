import type { CoverageStatus } from '@torvi/contracts';
import { urgentCount } from '../../shared/coverageStatuses.ts';
import { intelligenceHref } from '../../tabs.ts';

type Counts = Readonly<Record<CoverageStatus, number>>;

/**
 * Returns a link to the stock tab. The link filters by sold-out products or, if there are none, by those that will be
 * sold out within a week. If there are none of these either, the link has no filter.
 */
export function coverageLink(counts: Counts | undefined) {
  if (!counts || urgentCount(counts) === 0) {
    return { to: intelligenceHref('estoque'), cta: 'Ver o estoque' };
  }
  const filtro: CoverageStatus = counts.ruptura > 0 ? 'ruptura' : 'critico';
  return { to: intelligenceHref('estoque', { filtro }), cta: 'Ver o que repor' };
}
