/*
 * Draws an example ABC ranking, either by revenue or by number of orders. The prop picks the pair
 * of segmented bars, which set the share of customers against the share of sales, and also the
 * figure shown beside the customers in the list below. Class colors come from one map, so bars and
 * legend match.
 */
import { type AbcClass, formatMoney } from '@torvi/contracts';
import { AbcClassBadge } from '../shared/AbcClassBadge.tsx';
import { ChartLegend } from '../shared/ChartLegend.tsx';
import { abcClassColors } from '../shared/chartColors.ts';
import { SegmentedBar } from '../shared/SegmentedBar.tsx';

/**
 * The order matters: the position of a class here selects its number in the percents below.
 */
const classes: readonly AbcClass[] = ['A', 'B', 'C'];

/** Example percentages of the classes A, B and C. */
const shares = {
  revenue: [
    { whole: 'Clientes', percents: [18, 27, 55] },
    { whole: 'Faturamento', percents: [80, 15, 5] },
  ],
  orders: [
    { whole: 'Clientes', percents: [24, 31, 45] },
    { whole: 'Pedidos', percents: [80, 15, 5] },
  ],
};

/**
 * The properties revenue and orders must be named like the values of the prop, which is used to
 * look them up. Both fall from top to bottom, so the same order of customers suits either ranking.
 */
const customers = [
  { abcClass: 'A', name: 'Mariana Alves', revenue: formatMoney(2_840_00), orders: '14 pedidos' },
  { abcClass: 'A', name: 'Rafael Nunes', revenue: formatMoney(1_960_00), orders: '11 pedidos' },
  { abcClass: 'B', name: 'Camila Duarte', revenue: formatMoney(840_00), orders: '6 pedidos' },
  { abcClass: 'C', name: 'Tiago Prado', revenue: formatMoney(210_00), orders: '2 pedidos' },
] as const;

export function CustomersPreview({ by }: { by: 'revenue' | 'orders' }) {
  // With "orders", the first bar is split 24, 31 and 45 and the second 80, 15 and 5: 24% of the
  // customers place 80% of the orders. The percentages of a bar add up to 100.
  return (
    <>
      <div className="grid gap-2">
        {shares[by].map(({ whole, percents }) => (
          <div key={whole} className="grid gap-1">
            <p className="text-caption text-ink-2">{whole}</p>
            <SegmentedBar
              label={whole}
              segments={classes.map((abcClass, at) => ({
                label: `Classe ${abcClass}`,
                value: percents[at] ?? 0,
                color: abcClassColors[abcClass],
              }))}
            />
          </div>
        ))}
        <ChartLegend
          items={classes.map((abcClass) => ({
            label: `Classe ${abcClass}`,
            color: abcClassColors[abcClass],
          }))}
        />
      </div>
      <ul className="divide-y divide-line rounded-lg bg-surface px-3">
        {customers.map(({ abcClass, name, [by]: bought }) => (
          <li key={name} className="flex items-center gap-2.5 py-1.5 text-label">
            <AbcClassBadge abcClass={abcClass} />
            <span className="min-w-0 grow truncate">{name}</span>
            <span className="font-semibold tabular-nums">{bought}</span>
          </li>
        ))}
      </ul>
    </>
  );
}
