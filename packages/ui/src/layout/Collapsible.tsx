/*
 * Shows a heading button that opens and closes the content below it. The component keeps its own
 * state: one flag for open or closed, which drives the animation and the ARIA attributes, and one
 * that decides whether the content is rendered at all.
 */
import { type ReactNode, useId, useState } from 'react';
import CaretDown from '~icons/ph/caret-down-bold';
import { cx } from '../lib/cx.ts';

interface CollapsibleProps {
  /**
   * Rendered inside the button, like the subtitle, so neither may contain buttons or links.
   */
  title: ReactNode;
  subtitle?: ReactNode;
  /**
   * Read only on the first render. Later changes don't open or close the content.
   */
  defaultOpen?: boolean | undefined;
  /** Hides border and shadow, for use as a row of a list. */
  flush?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

export function Collapsible({
  title,
  subtitle,
  defaultOpen = false,
  flush,
  className,
  children,
}: CollapsibleProps) {
  // Links the button to the content's container, which is rendered even while closed, so
  // `aria-controls` has a target.
  const id = useId();
  const [isOpen, setOpen] = useState(defaultOpen);
  // The content isn't rendered before it is first opened. From then on it stays, so that typed text isn't lost.
  const [wasOpened, setWasOpened] = useState(defaultOpen);

  function toggle() {
    setOpen(!isOpen);
    // Also runs on closing, where the flag is already true. It never goes back to false.
    setWasOpened(true);
  }

  // The height is animated through the grid row, from `0fr` to `1fr`, which works without knowing
  // the content's height. The inner element needs `min-h-0` and `overflow-hidden`, or the row
  // couldn't shrink to nothing. `invisible` keeps closed content out of the tab order.
  return (
    <div
      className={cx(
        !flush &&
          'k:overflow-hidden k:rounded-2xl k:border k:border-line k:bg-surface k:shadow-card',
        className,
      )}
    >
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={id}
        onClick={toggle}
        className={cx(
          'flex min-h-14 w-full items-center gap-3 px-4 py-3 text-left -outline-offset-2 transition-colors duration-fast hover:bg-surface-2',
          !flush && 'sm:px-5',
        )}
      >
        <span className="min-w-0 grow">
          <span className="block font-semibold">{title}</span>
          {subtitle && <span className="block text-caption text-ink-3">{subtitle}</span>}
        </span>
        <CaretDown
          aria-hidden="true"
          className={cx(
            'size-4 shrink-0 text-ink-3 transition-transform duration-base ease-standard',
            isOpen && 'rotate-180',
          )}
        />
      </button>
      <div
        id={id}
        className={cx(
          'grid transition-[grid-template-rows,visibility] duration-base ease-standard',
          isOpen ? 'grid-rows-[1fr]' : 'invisible grid-rows-[0fr]',
        )}
      >
        <div className="min-h-0 overflow-hidden">
          {wasOpened && (
            <div className={flush ? 'px-4 pb-4' : 'border-t border-line p-4 sm:p-5'}>
              {children}
            </div>
          )}
        </div>
      </div>
    </div>
  );
}
