import type { ComponentProps } from 'react';
import { cx } from '../lib/cx.ts';
import { controlClasses } from './controlClasses.ts';

export interface SelectProps extends ComponentProps<'select'> {
  invalid?: boolean | undefined;
  /** Text of a first, empty option. Undefined: there is no such option. */
  placeholder?: string | undefined;
}

/** Shows the browser's own drop-down list, which is the quickest choice on phones. */
export function Select({ invalid, placeholder, className, children, ...rest }: SelectProps) {
  return (
    <select
      aria-invalid={invalid || undefined}
      {...rest}
      className={cx(
        controlClasses,
        'k:h-11 k:appearance-none k:overflow-hidden k:text-ellipsis k:bg-(image:--select-chevron) k:bg-size-[1.125rem] k:bg-position-[right_0.75rem_center] k:bg-no-repeat k:pr-10 k:pl-3.5',
        className,
      )}
    >
      {placeholder !== undefined && (
        <option value="" disabled={rest.required}>
          {placeholder}
        </option>
      )}
      {children}
    </select>
  );
}
