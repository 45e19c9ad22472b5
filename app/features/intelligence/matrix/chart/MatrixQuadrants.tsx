/*
 * Draws the backdrop of the matrix chart as SVG: four tinted quarters with the name and count of
 * their class, two dashed dividing lines and the captions of both scales. Positions are derived
 * from `plot`, and `quadrants` decides which quarter a class gets, the same table that places the
 * bubbles. It keeps no state and handles no clicks; the transparent strips behind the names only
 * change the pointer, and share their height with `classTitleAt`.
 */
import {
  formatInteger,
  matrixClassOrder,
  type ProductMatrix,
  type ProductMatrixClass,
  productMatrixClasses,
} from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { matrixClassStyles } from '../../shared/matrixClasses.tsx';
import { quadrants } from './matrixPoints.ts';
import { type Plot, titleHeight } from './plot.ts';

interface MatrixQuadrantsProps {
  plot: Plot;
  counts: ProductMatrix['counts'];
  /**
   * Undefined means that no class is picked. All quarters then have an opacity of 0.7; otherwise
   * the picked one has 1 and the others 0.28.
   */
  selected: ProductMatrixClass | undefined;
  /** Labels of the two dividing lines: share of the sales, and margin. */
  captions: readonly [string, string];
}

export function MatrixQuadrants({
  plot,
  counts,
  selected,
  captions: [shareCut, marginCut],
}: MatrixQuadrantsProps) {
  const { left, top, width, height } = plot;
  const right = left + width;
  const bottom = top + height;
  // The dividing lines need no cutoff values, because `quadrantScale` puts each cut at 50 percent.
  // With left 26 and width 1000, `middleX` is 526.
  const [middleX, middleY] = [left + width / 2, top + height / 2];
  const cut = { stroke: 'var(--color-control)', strokeWidth: 1.25, strokeDasharray: '4 4' };
  const strong = 'fill-ink font-semibold';
  return (
    <g className="fill-ink-3 text-[11px] tracking-normal">
      {matrixClassOrder.map((value) => {
        const { isRight, isTop } = quadrants[value];
        const { tint, text } = matrixClassStyles[value];
        // False for every class while nothing is picked, so that all names then keep their full
        // opacity.
        const isOther = selected !== undefined && selected !== value;
        // Top left corner of the quarter. In SVG, y grows downwards, so the upper quarters start
        // at `top` and the lower ones at `middleY`. In a plot of 1000 by 400 at the origin,
        // "encalhe" starts at 0, 200. The tinted area is inset by a pixel on each side, and its
        // size stops at 0 because SVG allows no negative widths.
        const corner = { x: isRight ? middleX : left, y: isTop ? top : middleY };
        return (
          <g key={value}>
            <rect
              x={corner.x + 1}
              y={corner.y + 1}
              width={Math.max(0, width / 2 - 2)}
              height={Math.max(0, height / 2 - 2)}
              rx={10}
              fill={tint}
              className="transition-opacity duration-200"
              opacity={selected ? (isOther ? 0.28 : 1) : 0.7}
            />
            <rect
              x={corner.x}
              y={isTop ? top : bottom - titleHeight}
              width={Math.max(0, width / 2)}
              height={titleHeight}
              fill="transparent"
              className="cursor-pointer"
            />
            <text
              x={isRight ? right - 12 : left + 12}
              y={isTop ? top + 18 : bottom - 10}
              textAnchor={isRight ? 'end' : 'start'}
              opacity={isOther ? 0.45 : 1}
              className="pointer-events-none fill-ink-2 font-semibold text-[10px] uppercase tracking-[0.02em] md:text-[11px] md:tracking-[0.06em]"
            >
              {productMatrixClasses[value].plural}
              <tspan dx={5} className={cx('fill-current font-bold', text)}>
                {formatInteger(counts[value])}
              </tspan>
            </text>
          </g>
        );
      })}
      <line x1={middleX} x2={middleX} y1={top} y2={bottom} {...cut} />
      <line x1={left} x2={right} y1={middleY} y2={middleY} {...cut} />
      <text x={left + 2} y={bottom + 17}>
        Vende pouco
      </text>
      <text x={middleX} y={bottom + 17} textAnchor="middle" className={strong}>
        {shareCut}
      </text>
      <text x={right - 2} y={bottom + 17} textAnchor="end">
        Vende muito
      </text>
      <g transform={`translate(${left - 10} ${bottom}) rotate(-90)`}>
        <text x={2}>Margem baixa</text>
        <text x={height / 2} textAnchor="middle" className={strong}>
          {marginCut}
        </text>
        <text x={height - 2} textAnchor="end">
          Margem alta
        </text>
      </g>
    </g>
  );
}
