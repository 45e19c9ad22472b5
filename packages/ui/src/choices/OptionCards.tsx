import type { ComponentProps, ReactNode } from 'react';
import { cx } from '../lib/cx.ts';
import { unbrokenFigures } from '../lib/unbrokenFigures.ts';
import { chooseWithArrows, tabStop } from './arrowKeys.ts';

/**
 * Grid classes by number of columns. In a narrow container, 3 to 5 columns become 2, and an odd last card takes the
 * whole row.
 */
const columnClasses = {
  1: 'k:grid-cols-1',
  2: 'k:grid-cols-2',
  3: 'k:grid-cols-2 @min-[25rem]:k:grid-cols-3 @max-[25rem]:k:[&>:last-child:nth-child(odd)]:col-span-2',
  4: 'k:grid-cols-2 @min-[34rem]:k:grid-cols-4 @max-[34rem]:k:[&>:last-child:nth-child(odd)]:col-span-2',
  5: 'k:grid-cols-2 @min-[37rem]:k:grid-cols-5 @max-[37rem]:k:[&>:last-child:nth-child(odd)]:col-span-2',
};

export interface OptionCard<Value extends string> {
  value: Value;
  label: ReactNode;
  description?: ReactNode;
  icon?: ReactNode;
  /** Picture of the option above its label. Hidden from screen readers, since label and description say the same. */
  picture?: ReactNode;
  disabled?: boolean | undefined;
}

export interface OptionCardsProps<Value extends string>
  extends Omit<ComponentProps<'div'>, 'onChange' | 'children'> {
  /** Value of the chosen card. Null, undefined or unknown: no card is chosen. */
  value: Value | null | undefined;
  onChange: (value: Value) => void;
  options: readonly OptionCard<Value>[];
  columns?: keyof typeof columnClasses | undefined;
}

/** Lets the user choose one of a few options, shown as cards with a description. Needs an `aria-label`. */
export function OptionCards<Value extends string>({
  value,
  onChange,
  options,
  columns = 2,
  className,
  ...rest
}: OptionCardsProps<Value>) {
  const reachable = tabStop(options, value);
  return (
    <div className="@container">
      <div
        onKeyDown={chooseWithArrows}
        {...rest}
        role="radiogroup"
        className={cx('k:grid k:gap-2', columnClasses[columns], className)}
      >
        {options.map((option) => {
          const isChosen = option.value === value;
          return (
            // biome-ignore lint/a11y/useSemanticElements: a radio input is silent when it is pressed again.
            <button
              key={option.value}
              type="button"
              role="radio"
              aria-checked={isChosen}
              tabIndex={option.value === reachable ? 0 : -1}
              disabled={option.disabled}
              onClick={() => onChange(option.value)}
              className={cx(
                'flex min-h-14 gap-3 rounded-lg px-3.5 py-2.5 text-left transition-[background-color,box-shadow] duration-fast disabled:text-ink-2 [&>span_svg]:size-5',
                option.picture != null && 'flex-wrap content-start gap-y-2.5 pt-3.5',
                // Aligned at the top, so that titles side by side stay level when descriptions differ in length.
                option.description ? 'items-start' : 'items-center',
                isChosen
                  ? 'bg-primary-soft inset-ring-2 inset-ring-primary disabled:inset-ring-primary/45'
                  : 'bg-surface inset-ring inset-ring-line-strong enabled:hover:bg-surface-2 disabled:bg-surface-2 disabled:inset-ring-line',
              )}
            >
              {option.picture && (
                <div aria-hidden="true" className="basis-full">
                  {option.picture}
                </div>
              )}
              {option.icon && (
                <span className={cx('shrink-0', isChosen ? 'text-primary-strong' : 'text-ink-3')}>
                  {option.icon}
                </span>
              )}
              <span className="min-w-0 flex-1">
                <span className="block font-semibold">{option.label}</span>
                {option.description && (
                  <span
                    className={cx(
                      'block text-caption',
                      isChosen ? 'text-primary-strong' : 'text-ink-3',
                    )}
                  >
                    {unbrokenFigures(option.description)}
                  </span>
                )}
              </span>
            </button>
          );
        })}
      </div>
    </div>
  );
}
