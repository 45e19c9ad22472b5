import { type ComponentProps, type ReactNode, useId } from 'react';
import { cx } from '../lib/cx.ts';
import { controlClasses } from './controlClasses.ts';

const sizeClasses = {
  md: 'k:h-11',
  lg: 'k:h-12',
  /** For the one amount that a sheet asks for. */
  xl: 'h-14 text-heading font-semibold',
};

/** Two dates share a row on the smallest phones. Firefox writes them wider, and would cut off the year. */
const dateClasses =
  'k:pr-1.5 max-sm:supports-[-moz-appearance:none]:k:text-label max-sm:supports-[-moz-appearance:none]:k:tracking-tight';

export interface InputProps extends ComponentProps<'input'> {
  invalid?: boolean | undefined;
  /** An icon or a short sign inside the left edge. */
  leading?: ReactNode;
  /** A button or a sign inside the right edge. */
  trailing?: ReactNode;
  inputSize?: keyof typeof sizeClasses | undefined;
}

/** One line of text. With `leading` or `trailing`, `className` styles the box around them. */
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
