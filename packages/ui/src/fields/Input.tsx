import { type ComponentProps, type ReactNode, useId } from 'react';
import { cx } from '../lib/cx.ts';
import { controlClasses } from './controlClasses.ts';

const sizeClasses = {
  md: 'k:h-11',
  lg: 'k:h-12',
  /** For the main amount of a sheet. */
  xl: 'h-14 text-heading font-semibold',
};

/**
 * Classes that make two date fields fit side by side on small phones. Firefox shows dates wider and would cut off the
 * year, so the text is smaller there.
 */
const dateClasses =
  'k:pr-1.5 max-sm:supports-[-moz-appearance:none]:k:text-label max-sm:supports-[-moz-appearance:none]:k:tracking-tight';

export interface InputProps extends ComponentProps<'input'> {
  invalid?: boolean | undefined;
  /** Icon or short text inside the left edge. */
  leading?: ReactNode;
  /** Button, icon or unit inside the right edge. Screen readers read a string out with the field. */
  trailing?: ReactNode;
  inputSize?: keyof typeof sizeClasses | undefined;
}

/**
 * Shows a text field of one line. With `leading` or `trailing`, `className` applies to the element around the field.
 */
export function Input({
  invalid,
  leading,
  trailing,
  inputSize = 'md',
  className,
  ...rest
}: InputProps) {
  const unitId = useId();
  const hasUnit = typeof trailing === 'string';
  const isWrapped = leading != null || trailing != null;
  const input = (
    <input
      aria-invalid={invalid || undefined}
      {...rest}
      aria-describedby={cx(rest['aria-describedby'], hasUnit && unitId) || undefined}
      className={cx(
        controlClasses,
        sizeClasses[inputSize],
        leading == null ? 'k:pl-3.5' : 'k:pl-10.5',
        trailing != null ? 'k:pr-11' : rest.type === 'date' ? dateClasses : 'k:pr-3.5',
        !isWrapped && className,
      )}
    />
  );
  if (!isWrapped) return input;

  return (
    <div className={cx('k:relative', className)}>
      {input}
      {leading != null && (
        <span className="pointer-events-none absolute inset-y-0 left-3.5 flex items-center text-input text-ink-3 [&_svg]:size-5">
          {leading}
        </span>
      )}
      {trailing != null && (
        <span
          id={hasUnit ? unitId : undefined}
          className="pointer-events-none absolute inset-y-0 right-1 flex min-w-10 items-center justify-center text-input not-has-[button]:px-2.5 text-ink-3 [&>button]:pointer-events-auto"
        >
          {trailing}
        </span>
      )}
    </div>
  );
}
