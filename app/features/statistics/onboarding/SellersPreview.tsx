/*
 * Draws an example ring chart of the sales per seller, with a list that names the colors. The ring
 * is one SVG circle per seller, of which a dash pattern leaves a single arc visible. The
 * percentages must add up to 100 for the ring to close.
 */
import { percentText, sumOf } from '@torvi/contracts';
import { Swatch } from '../shared/ChartLegend.tsx';
import { chartSeriesColors } from '../shared/chartColors.ts';

const sellers = [
  { name: 'Bruna', percent: 46, color: chartSeriesColors[0] },
  { name: 'Diego', percent: 32, color: chartSeriesColors[1] },
  { name: 'Lívia', percent: 22, color: chartSeriesColors[2] },
];
/**
 * With the stroke width of 22, the ring reaches 52 + 11 = 63 units from the center and fits the 70
 * available.
 */
const radius = 52;
/**
 * Length of 1% of the circumference, about 3.27 units.
 */
const onePercent = (2 * Math.PI * radius) / 100;
/**
 * Space between two arcs, taken off the end of an arc. A share of 46% is drawn about 150.3 − 2 =
 * 148.3 units long.
 */
const gap = 2;

export function SellersPreview() {
  // The blank part of the dash pattern is a whole circumference long, so the dash doesn't repeat.
  // The negative offset moves an arc past the sellers before it: the second starts after 46%.
  // Circles start at three o'clock, and the rotation by −90 degrees moves that to the top.
  return (
    <div className="flex flex-wrap items-center justify-center gap-x-8 gap-y-4">
      <svg viewBox="0 0 140 140" aria-hidden="true" className="size-36 -rotate-90">
        {sellers.map(({ name, percent, color }, at) => (
          <circle
            key={name}
            cx={70}
            cy={70}
            r={radius}
            fill="none"
            strokeWidth={22}
            stroke={color}
            strokeDasharray={`${percent * onePercent - gap} ${100 * onePercent}`}
            strokeDashoffset={-onePercent * sumOf(sellers.slice(0, at), (before) => before.percent)}
          />
        ))}
      </svg>
      <ul className="grid w-36 gap-2">
        {sellers.map(({ name, percent, color }) => (
          <li key={name} className="flex items-center gap-2">
            <Swatch color={color} />
            <span className="grow">{name}</span>
            <span className="font-semibold tabular-nums">{percentText(percent, 0)}</span>
          </li>
        ))}
      </ul>
    </div>
  );
}
