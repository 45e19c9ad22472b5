/*
 * Renders a radio group of buttons whose choice is held by the caller. A click reports the
 * option's value, and an arrow key focuses the next enabled button and clicks it, so both ways end
 * in the same `onClick`. The remaining props are spread after `onKeyDown` but before `role`: a
 * caller's own `onKeyDown` replaces the arrow keys, while the role stays fixed.
 */
import { type ComponentProps, type ReactNode, useRef } from 'react';
import { cx } from '../lib/cx.ts';
import { SlidingHighlight } from '../motion/SlidingHighlight.tsx';
import { chooseWithArrows, tabStop } from './arrowKeys.ts';

const traySizes = {
  sm: 'k:h-7 k:rounded-md k:p-0.5',
  md: 'k:h-9 k:rounded-[11px] k:p-0.75',
};

interface SegmentOption<Value extends string> {
  value: Value;
  label: ReactNode;
  icon?: ReactNode;
  /**
   * The browser ignores clicks on a disabled option, and both the arrow keys and the tab stop skip
   * it.
   */
  disabled?: boolean | undefined;
}

interface SegmentedControlProps<Value extends string>
  extends Omit<ComponentProps<'div'>, 'onChange' | 'children'> {
  /**
   * Null, undefined or an unlisted value leaves all options unchecked.
   */
  value: Value | null | undefined;
  onChange: (value: Value) => void;
  options: readonly SegmentOption<Value>[];
  size?: keyof typeof traySizes | undefined;
  /** Shows only the icons. Labels that are strings become accessible names and tooltips. */
  hideLabels?: boolean | undefined;
}

/** Lets the user choose one of a few short options. Needs an `aria-label`. */
export function SegmentedControl<Value extends string>({
  value,
  onChange,
  options,
  size = 'md',
  hideLabels,
  className,
  ...rest
}: SegmentedControlProps<Value>) {
  // Kept here because the highlight is mounted inside the chosen button and goes away with it,
  // whereas this ref outlasts a change of choice.
  const lastOption = useRef<HTMLElement>(null);
  // With "a" disabled, "b" and "c" enabled and no value, this is "b": it gets `tabIndex` 0 and the
  // others -1.
  const reachable = tabStop(options, value);
  return (
    <div
      onKeyDown={chooseWithArrows}
      {...rest}
      role="radiogroup"
      className={cx(
        'k:relative k:isolate k:inline-flex narrow:k:h-auto k:max-w-full narrow:k:flex-wrap k:bg-surface-2',
        traySizes[size],
        className,
      )}
    >
      {options.map((option) => {
        const isChosen = option.value === value;
        // Only a string can serve as `aria-label` and `title`. While labels are visible this is
        // undefined, which omits both attributes, and the button's text names it.
        const name = hideLabels && typeof option.label === 'string' ? option.label : undefined;
        return (
          // biome-ignore lint/a11y/useSemanticElements: a radio input is silent when it is pressed again.
          <button
            key={option.value}
            type="button"
            role="radio"
            aria-checked={isChosen}
            aria-label={name}
            title={name}
            tabIndex={option.value === reachable ? 0 : -1}
            disabled={option.disabled}
            onClick={() => onChange(option.value)}
            className={cx(
              'relative flex-1 rounded-sm px-3 narrow:min-h-7.5 text-label whitespace-nowrap transition-colors duration-fast after:absolute after:inset-x-0 after:top-1/2 after:h-11 after:-translate-y-1/2 disabled:opacity-45',
              isChosen ? 'chosen-text text-ink' : 'font-medium text-ink-2 enabled:hover:text-ink',
            )}
          >
            {isChosen && (
              <SlidingHighlight
                lastOption={lastOption}
                className="rounded-[inherit] bg-raised shadow-raised"
              />
            )}
            <span className="relative z-2 flex items-center justify-center gap-1.5 [&_svg]:size-4 [&_svg]:shrink-0">
              {option.icon}
              {!hideLabels && option.label}
            </span>
          </button>
        );
      })}
    </div>
  );
}
