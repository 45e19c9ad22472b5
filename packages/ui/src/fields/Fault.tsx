import type { ComponentProps } from 'react';
import { cx } from '../lib/cx.ts';

/** What is wrong with controls that have no `Field` of their own, if anything. */
export function Fault({ children, className, ...rest }: ComponentProps<'p'>) {
  return (
    children && (
      <p role="alert" className={cx('text-caption font-medium text-danger', className)} {...rest}>
        {children}
      </p>
    )
  );
}
