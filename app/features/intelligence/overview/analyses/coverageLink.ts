import type { CoverageStatus } from '@torvi/contracts';
import { intelligenceHref } from '../../tabs.ts';

type Counts = Readonly<Record<CoverageStatus, number>>;

/** What has run out, or will within a week. */
export const urgentCount = ({ ruptura, critico }: Counts) => ruptura + critico;

/** To what has to be bought first, while there is any. */
export function coverageLink(counts: Counts | undefined) {
  if (!counts || urgentCount(counts) === 0) {
    return { to: intelligenceHref('estoque'), cta: 'Ver o estoque' };
  }
  const filtro: CoverageStatus = counts.ruptura > 0 ? 'ruptura' : 'critico';
  return { to: intelligenceHref('estoque', { filtro }), cta: 'Ver o que repor' };
}
