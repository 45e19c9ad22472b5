/*
 * Lays out six analysis cells in one card, in one to three columns by screen width. Each cell
 * reads its own data, so nothing is loaded here.
 */
import type { IntelligencePeriod } from '@torvi/contracts';
import { Card, SectionTitle } from '@torvi/ui';
import { CoverageCell } from './analyses/CoverageCell.tsx';
import { GridCell } from './analyses/GridCell.tsx';
import { IdleStockCell } from './analyses/IdleStockCell.tsx';
import { MatrixCell } from './analyses/MatrixCell.tsx';
import { PairsCell } from './analyses/PairsCell.tsx';
import { RankingCell } from './analyses/RankingCell.tsx';

/** Shows a short version of each analysis, with a link to its tab. */
export function Analyses({ days }: { days: IntelligencePeriod }) {
  // The period goes to the matrix and the ranking alone. The other four cells take no days:
  // coverage and idle stock use the stock parameters, pairs and grid their tabs' usual periods.
  return (
    <section>
      <SectionTitle className="mb-3">Análises</SectionTitle>
      <Card className="grid grid-cols-1 overflow-clip md:grid-cols-2 xl:grid-cols-3">
        <MatrixCell days={days} />
        <RankingCell days={days} />
        <CoverageCell />
        <IdleStockCell />
        <PairsCell />
        <GridCell />
      </Card>
    </section>
  );
}
