/*
 * Lays the products out as bubbles over four quadrants and lets the user explore them by pointer,
 * touch or keyboard. Measured size and cutoffs give the positions, and drawing and hit testing
 * share one plot area. A single state holds the product asked for and whether it is pinned.
 * Pointer moves, clicks and a visually hidden range input all write to it, and the card, the
 * highlighted bubble and the slider follow from it. The slider holds the focus, so the keys keep
 * working after a click.
 */
import {
  countLabel,
  matrixClassOrder,
  type ProductMatrix,
  type ProductMatrixClass,
  percentText,
  piecesLabel,
  productMatrixClasses,
} from '@torvi/contracts';
import { cx, useIsTabletUp } from '@torvi/ui';
import { type KeyboardEvent, type MouseEvent, useMemo, useRef, useState } from 'react';
import { useSize } from '#features/statistics/shared/useSize.ts';
import { matrixClassStyles } from '../../shared/matrixClasses.tsx';
import { MatrixPointCard } from './MatrixPointCard.tsx';
import { MatrixQuadrants } from './MatrixQuadrants.tsx';
import { layoutMatrixPoints, type MatrixPoint } from './matrixPoints.ts';
import { cardPlace, centerOf, classTitleAt, pointAt } from './plot.ts';
import { placeLabels } from './pointLabels.ts';

/**
 * Both forms are constants outside the component because the layout depends on their identity. An
 * object made during rendering would create new points each time, and the selected point would be
 * lost at once.
 */
const wide = { radii: [5, 21], labels: { count: 7, length: 22 } } as const;
const compact = { radii: [4, 15], labels: { count: 3, length: 16 } } as const;

interface MatrixQuadrantChartProps {
  matrix: ProductMatrix;
  /**
   * Dims the bubbles of other classes and removes their labels, but all bubbles stay in place and
   * can be pointed at.
   */
  selected: ProductMatrixClass | undefined;
  onPick: (value: ProductMatrixClass) => void;
}

/**
 * Draws each product as a bubble, placed by its sales and margin. Hovering or the arrow keys show a product's figures.
 * A click or Enter keeps them open.
 */
export function MatrixQuadrantChart({ matrix, selected, onPick }: MatrixQuadrantChartProps) {
  const { items, comparesSales, cutoffs, counts } = matrix;
  const isWide = useIsTabletUp();
  const form = isWide ? wide : compact;
  // Memoised for identity as well as for speed: `active` finds the selected point by reference.
  // New items, new cutoffs or a switch between the two forms make new points and so end the
  // selection.
  const { xCut, yCut, points } = useMemo(
    () => layoutMatrixPoints(items, cutoffs, form.radii),
    [items, cutoffs, form],
  );
  // Order for the slider, so that the arrow keys move from left to right through the chart. The
  // copy leaves the drawing order of `points` alone.
  const fromLeft = useMemo(() => points.toSorted((a, b) => a.nx - b.nx), [points]);
  // Nothing is drawn until a width above 0 has been measured.
  const [measure, { width, height }] = useSize();
  // Leaves room around the plot: 26 pixels on the left and at the bottom, 6 at the top and on the
  // right. A chart 400 pixels wide has a plot of 368, from 26 to 394.
  const plot = { left: 26, top: 6, width: width - 32, height: height - 32 };
  const slider = useRef<HTMLInputElement>(null);
  // Holds the point object itself, not its id.
  const [asked, setAsked] = useState<{ point: MatrixPoint; isPinned: boolean }>();

  // Once newer data has been loaded, the selected point is no longer in `points`. No product is selected then.
  const active = asked && points.includes(asked.point) ? asked : undefined;
  const isPinned = active?.isPinned ?? false;
  // Gives the slider a value before anything is selected. It is undefined only if there are no
  // points, and then the slider is left out.
  const current = active?.point ?? points[0];
  // Used for the labels only. The label of the active product is also left out below, as the card
  // shows its name.
  const shown = selected ? points.filter(({ value }) => value === selected) : points;

  function pin(point: MatrixPoint | undefined) {
    // Pinning the product that is already pinned releases it. A product that is only hovered is
    // not pinned yet, so the first click on it pins it.
    const isUndone = isPinned && point === active?.point;
    // Without a point, as after a click on an empty area, the selection is cleared and the card
    // closes.
    setAsked(point && !isUndone ? { point, isPinned: true } : undefined);
  }

  function close() {
    // The card contains the focused button, so the focus moves to the slider before the card closes.
    slider.current?.focus({ preventScroll: true });
    // Has to come after the focus call. The slider's focus handler still sees an active product
    // and therefore does not select one again.
    setAsked(undefined);
  }

  // Sits on the figure, so it also receives keys pressed inside the card.
  function pressKey(event: KeyboardEvent) {
    // Escape closes a hovered card as well as a pinned one.
    if (event.key === 'Escape' && active) close();
    // Limited to the slider, because Enter on the card's link or close button must do only what
    // that element does. With nothing selected yet, it pins the slider's current product.
    if (event.key === 'Enter' && event.target === slider.current) pin(current);
  }

  return (
    <figure
      ref={measure}
      onKeyDown={pressKey}
      className="relative h-85 rounded-md outline-focus has-[input:focus-visible]:outline-2 has-[input:focus-visible]:outline-offset-4 md:h-105"
    >
      {width > 0 && (
        // biome-ignore lint/a11y/useKeyWithClickEvents: the slider below takes the keys.
        <svg
          role="img"
          aria-label={`Matriz de produtos: ${countsText(counts)}. A lista abaixo traz os números de cada produto.`}
          width={width}
          height={height}
          className={cx('absolute inset-0 select-none', active && 'cursor-pointer')}
          onPointerMove={(event) => {
            // A finger that moves over the chart may only be scrolling the page. A tap selects a product in `onClick`.
            if (isPinned || event.pointerType === 'touch') return;
            const { x, y } = pointOf(event);
            const point = pointAt(points, plot, x, y);
            // Updates the state only when the pointer reaches another bubble or leaves one, not on
            // each move. Without a point under the pointer, the selection is cleared.
            if (point !== active?.point) setAsked(point && { point, isPinned: false });
          }}
          onPointerLeave={() => !isPinned && setAsked(undefined)}
          onClick={(event) => {
            // Moves the focus to the slider, so that the arrow keys continue from the clicked
            // product. `preventScroll` keeps the page from jumping.
            slider.current?.focus({ preventScroll: true });
            const { x, y } = pointOf(event);
            // A click is tested against the class titles as well as the bubbles. A title picks its
            // class, and the pin step below still runs with whatever bubble lies at that position.
            const title = classTitleAt(plot, x, y);
            if (title) onPick(title);
            pin(pointAt(points, plot, x, y));
          }}
        >
          <MatrixQuadrants
            plot={plot}
            counts={counts}
            selected={selected}
            captions={
              isWide
                ? [
                    `corte: ${percentText(xCut)} das ${comparesSales ? 'vendas' : 'peças'}`,
                    `margem média ${percentText(yCut)}`,
                  ]
                : [`corte ${percentText(xCut)}`, `média ${percentText(yCut)}`]
            }
          />
          <g className="motion-safe:animate-appear">
            {points.map((point) => {
              const { x, y } = centerOf(point, plot);
              const isActive = point === active?.point;
              // The active bubble keeps its full strength even if it belongs to another class than
              // the chosen one.
              const isDimmed = selected && selected !== point.value && !isActive;
              return (
                <circle
                  key={point.item.productId}
                  cx={x}
                  cy={y}
                  r={point.r}
                  fill={matrixClassStyles[point.value].color}
                  fillOpacity={isDimmed ? 0.14 : 0.86}
                  stroke={isActive ? 'var(--color-ink)' : 'var(--color-surface)'}
                  strokeWidth={isActive ? 2.5 : 1.5}
                />
              );
            })}
          </g>
          <g
            className="pointer-events-none fill-ink stroke-surface stroke-[3.5px] font-semibold text-[12px] tracking-normal"
            style={{ paintOrder: 'stroke', strokeLinejoin: 'round' }}
          >
            {placeLabels(shown, plot, form.labels).map(
              ({ id, text, ...place }) =>
                id !== active?.point.item.productId && (
                  <text key={id} {...place}>
                    {text}
                  </text>
                ),
            )}
          </g>
        </svg>
      )}
      {current && (
        <input
          ref={slider}
          type="range"
          aria-label="Produto no gráfico"
          min={0}
          max={fromLeft.length - 1}
          value={fromLeft.indexOf(current)}
          aria-valuetext={valueText(current)}
          onChange={({ target }) => {
            // The value is an index into `fromLeft`, not into `points`. `isPinned` is carried
            // over, so the arrow keys move a pinned card on to the next product without releasing
            // it.
            const point = fromLeft[Number(target.value)];
            if (point) setAsked({ point, isPinned });
          }}
          onFocus={({ target }) => {
            // Selects a product only if the focus came from the keyboard. After a click, `onClick` selects the product
            // under the pointer.
            if (!active && target.matches(':focus-visible'))
              setAsked({ point: current, isPinned: false });
          }}
          onBlur={() => !isPinned && setAsked(undefined)}
          className="sr-only"
        />
      )}
      {active && (
        <MatrixPointCard
          key={active.point.item.productId}
          {...active}
          comparesSales={comparesSales}
          place={cardPlace(active.point, plot)}
          onClose={close}
        />
      )}
    </figure>
  );
}

/** Returns the pointer's position in pixels from the chart's top left corner. */
function pointOf({ currentTarget, clientX, clientY }: MouseEvent) {
  // `currentTarget` is the svg that has the handler, while `target` could be a single circle. The
  // box and the pointer are both measured from the viewport, so scrolling cancels out: a pointer
  // at 250 and an edge at 100 give 150.
  const { left, top } = currentTarget.getBoundingClientRect();
  return { x: clientX - left, y: clientY - top };
}

/**
 * Names are put in lower case because they stand in the middle of a sentence, after their count.
 */
const nameOf = (count: number, value: ProductMatrixClass) => {
  const { label, plural } = productMatrixClasses[value];
  return countLabel(count, label.toLowerCase(), plural.toLowerCase());
};

/**
 * Goes through the class order, so the count of waiting products is not read out.
 */
const countsText = (counts: ProductMatrix['counts']) =>
  matrixClassOrder.map((value) => nameOf(counts[value], value)).join(', ');

/**
 * Read by screen readers in place of the slider's bare index. The margin is left out if it is
 * null, so users who may not see it hear no empty figure.
 */
function valueText({ item, value }: MatrixPoint) {
  const pieces = piecesLabel(item.quantity, item.unit);
  const margin = item.marginPercent === null ? '' : `, margem ${percentText(item.marginPercent)}`;
  return `${item.name}: ${productMatrixClasses[value].label}, ${pieces}${margin}`;
}
