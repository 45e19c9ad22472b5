/*
 * Draws an example cash flow from fixed numbers: three amounts, then a bar pair per day around a
 * zero line, then the legend. Bars and legend take their colors from the same two entries of
 * flowColors, so they agree.
 */
import { Fragment } from 'react';
import { ChartLegend } from '../shared/ChartLegend.tsx';
import { flowColors } from '../shared/chartColors.ts';
import { PreviewFigures } from './PreviewFigures.tsx';

/**
 * The third amount is the first minus the second: 18,620.00 − 9,210.00 = 9,410.00. Keep that true
 * when changing one of them.
 */
const figures = [
  { label: 'Entradas', cents: 18_620_00 },
  { label: 'Saídas', cents: 9_210_00 },
  { label: 'Líquido', cents: 9_410_00 },
];

/** Example income and expenses, as percentages of the space above and below the zero line. */
const days = [
  [60, 20],
  [45, 35],
  [80, 15],
  [30, 55],
  [70, 25],
  [90, 30],
  [55, 20],
  [65, 40],
  [75, 18],
  [50, 60],
] as const;

export function CashPreview() {
  // The grid fills column by column with two rows, so the two bars of a day must stay adjacent,
  // income first. The zero line is positioned absolutely and takes up no cell. The income
  // percentage is the key of a day, so no two days may share it.
  return (
    <>
      <PreviewFigures figures={figures} />
      <div className="relative grid h-28 auto-cols-fr grid-flow-col grid-rows-[1fr_1fr] justify-items-center gap-x-1 gap-y-0.5">
        <span className="absolute inset-x-0 top-1/2 h-0.5 -translate-y-1/2 bg-line-strong" />
        {days.map(([income, expense]) => (
          <Fragment key={income}>
            <span
              style={{ height: `${income}%`, background: flowColors.income }}
              className="w-full max-w-6 self-end rounded-t-sm"
            />
            <span
              style={{ height: `${expense}%`, background: flowColors.expense }}
              className="w-full max-w-6 self-start rounded-b-sm"
            />
          </Fragment>
        ))}
      </div>
      <ChartLegend
        items={[
          { label: 'Entradas', color: flowColors.income },
          { label: 'Saídas', color: flowColors.expense },
        ]}
      />
    </>
  );
}
