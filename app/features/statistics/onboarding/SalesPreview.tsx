/*
 * Draws example sales figures above a bar chart in which the best day stands out by its color.
 */
import { cx } from '@torvi/ui';
import { PreviewFigures } from './PreviewFigures.tsx';

const figures = [
  { label: 'Faturamento', cents: 12_480_00, rise: '18%' },
  { label: 'Lucro', cents: 5_130_00, rise: '12%' },
  { label: 'Ticket médio', cents: 138_00, rise: '5%' },
];
const days = [42, 58, 35, 71, 64, 88, 52, 61, 79, 95, 68, 84];
/**
 * Bars are scaled to the best day, which fills the height: 42 becomes 42 / 95, about 44%. The
 * values also serve as keys, so they must differ, which leaves a single highlighted bar.
 */
const best = Math.max(...days);

export function SalesPreview() {
  return (
    <>
      <PreviewFigures figures={figures} />
      <div className="flex h-24 items-end justify-between gap-1 border-b border-line-strong">
        {days.map((sold) => (
          <span
            key={sold}
            style={{ height: `${(sold / best) * 100}%` }}
            className={cx(
              'max-w-6 grow rounded-t-sm',
              sold === best ? 'bg-chart-1' : 'bg-primary-soft-2',
            )}
          />
        ))}
      </div>
    </>
  );
}
