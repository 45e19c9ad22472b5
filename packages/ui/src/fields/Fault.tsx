import type { ComponentProps } from 'react';
import { cx } from '../lib/cx.ts';
import { unbrokenFigures } from '../lib/unbrokenFigures.ts';
import { useErrorAfterTyping } from './useErrorAfterTyping.ts';

/** What is wrong with controls that have no `Field` of their own, if anything, once typing pauses. */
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
