import type { ComponentProps } from 'react';
import { cx } from '../lib/cx.ts';
import { unbrokenFigures } from '../lib/unbrokenFigures.ts';
import { useErrorAfterTyping } from './useErrorAfterTyping.ts';

/**
 * Shows an error below controls that have no `Field`, once the user pauses typing. Renders nothing without an error.
 */
export function Fault({ children, className, ...rest }: ComponentProps<'p'>) {
  const isTold = useErrorAfterTyping(Boolean(children));
  return (
    isTold && (
      <p role="alert" className={cx('k:text-caption font-medium text-danger', className)} {...rest}>
        {unbrokenFigures(children)}
      </p>
    )
  );
}
