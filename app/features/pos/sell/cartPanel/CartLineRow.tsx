/*
 * Shows one cart line with its price and a way to change its quantity. The text opens the editor,
 * and so does the quantity of a fractional line, while other lines get a stepper. The first time a
 * key is shown, the row lights up and scrolls into view, with the set of seen keys shared across
 * the list. Removal is passed to the parent, from the stepper or from a swipe.
 */
import {
  discountPercentOff,
  formatMoney,
  formatQuantity,
  lineTotalCents,
  posGoodsName,
  variantText,
} from '@torvi/contracts';
import { Thumbnail, useMediaQuery, usePrefersReducedMotion } from '@torvi/ui';
import { type RefObject, useEffect, useRef } from 'react';
import type { CartLine } from '../../cart/sale.ts';
import { isFractionalLine } from '../../feedback/isFractionalLine.ts';
import { CartLineStepper } from './CartLineStepper.tsx';
import { SwipeAway } from './SwipeAway.tsx';

interface CartLineRowProps {
  line: CartLine;
  /** Whether the line can be removed by swiping on a touch screen. */
  swipe: boolean;
  /** Keys of the lines that have been shown before. Other lines are new, and are highlighted. */
  seenKeys: RefObject<Set<string>>;
  onEdit: (line: CartLine) => void;
  onRemove: (key: string) => void;
}

export function CartLineRow({ line, swipe, seenKeys, onEdit, onRemove }: CartLineRowProps) {
  // Swiping needs both the sheet and a coarse pointer, so a narrow window used with a mouse gets
  // the plain row.
  const hasTouch = useMediaQuery('(pointer: coarse)');
  const highlight = useNewLine(line.key, seenKeys);
  const variant = variantText(line.variantName);

  // `data-stepper` carries the line key for `CounterVoice`, which looks it up from the focused
  // button. Fractional lines have no stepper, so they leave the attribute out.
  const row = (
    <div className="relative flex items-start gap-2 px-5 py-3">
      <span
        ref={highlight}
        aria-hidden="true"
        className="pointer-events-none absolute inset-0 bg-primary-soft opacity-0"
      />
      <button
        type="button"
        aria-label={`Editar ${line.name}${variant ? `, ${variant}` : ''}`}
        onClick={() => onEdit(line)}
        className="relative flex min-w-0 grow items-start gap-3 rounded-md text-left"
      >
        <Thumbnail src={line.thumbUrl} name={line.name} size={44} rounded="lg" />
        <span className="min-w-0 text-caption">
          <span className="line-clamp-2 text-body font-medium">{line.name}</span>
          {variant && <span className="cut block text-ink-3">{variant}</span>}
          <UnitPrice line={line} />
          {line.notes && <span className="cut block text-ink-3">“{line.notes}”</span>}
        </span>
      </button>
      <div
        data-stepper={isFractionalLine(line) ? undefined : line.key}
        className="relative flex shrink-0 flex-col items-end gap-1.5"
      >
        <span className="font-figures text-figure-md font-semibold tabular-nums">
          {formatMoney(lineTotalCents(line.quantity, line.unitPriceCents))}
        </span>
        {isFractionalLine(line) ? (
          <button
            type="button"
            aria-label={`${formatQuantity(line.quantity, line.unit)} de ${posGoodsName(line)}`}
            onClick={() => onEdit(line)}
            className="touch-area h-9 rounded-full bg-surface px-3.5 text-label font-semibold tabular-nums inset-ring inset-ring-line-strong hover:bg-surface-2"
          >
            {formatQuantity(line.quantity, line.unit)}
          </button>
        ) : (
          <CartLineStepper line={line} onRemove={onRemove} />
        )}
      </div>
    </div>
  );

  return (
    <div className="min-h-0 overflow-hidden">
      {swipe && hasTouch ? <SwipeAway onRemove={() => onRemove(line.key)}>{row}</SwipeAway> : row}
    </div>
  );
}

/**
 * The unit price is per unit of measure for fractional lines and per piece for others.
 */
function UnitPrice({ line }: { line: CartLine }) {
  const { unitPriceCents, listPriceCents, unit } = line;
  const per = isFractionalLine(line) ? `/${unit}` : ' cada';
  // Only a price below the list price counts as a discount. With a list price of 1000, both 1000
  // and 1100 return here, while 900 goes on to show the old price struck through.
  if (unitPriceCents >= listPriceCents) {
    return (
      <span className="block text-ink-2 tabular-nums">{formatMoney(unitPriceCents) + per}</span>
    );
  }
  // Can be 0 for a very small reduction. The percentage is then left out, but the struck price
  // still shows.
  const percentOff = discountPercentOff(listPriceCents, unitPriceCents);
  return (
    <span className="flex flex-wrap gap-x-1.5 text-danger tabular-nums">
      {formatMoney(unitPriceCents) + per}
      <s className="text-ink-3">{formatMoney(listPriceCents)}</s>
      {percentOff > 0 && <span>-{percentOff}%</span>}
    </span>
  );
}

/** Scrolls a new line into view and highlights it briefly. Returns the ref for the highlight. */
function useNewLine(key: string, seenKeys: RefObject<Set<string>>) {
  const highlight = useRef<HTMLSpanElement>(null);
  const isStill = usePrefersReducedMotion();
  useEffect(() => {
    const { current: light } = highlight;
    // Marking the key as seen keeps the effect from repeating the highlight when it runs again,
    // for example after the motion preference changes.
    if (!light || seenKeys.current.has(key)) return;
    seenKeys.current.add(key);
    // The element has an opacity of 0 in its styles, so it is invisible during the delay and again
    // after the animation.
    if (!isStill) light.animate({ opacity: [0.9, 0] }, { delay: 200, duration: 900 });
    // By the next frame, the transition that grows the list item has started, so `getAnimations`
    // can find it.
    requestAnimationFrame(async () => {
      // Waits until the line has its full height. Before that, scrolling wouldn't go far enough.
      const growing = light.closest('li')?.getAnimations() ?? [];
      // `finished` rejects when an animation is cancelled. `allSettled` accepts that, and resolves
      // at once for an empty list, so scrolling happens either way.
      await Promise.allSettled(growing.map(({ finished }) => finished));
      // 'nearest' moves the list no further than needed, and not at all if the line is already in
      // view.
      light.scrollIntoView({ block: 'nearest', behavior: isStill ? 'instant' : 'smooth' });
    });
  }, [key, seenKeys, isStill]);
  return highlight;
}
