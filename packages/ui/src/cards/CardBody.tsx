/*
 * Pads a card's content, with wider padding from the `sm` breakpoint up.
 */
import type { ComponentProps } from 'react';
import { cx } from '../lib/cx.ts';

export function CardBody({ className, ...rest }: ComponentProps<'div'>) {
  return <div {...rest} className={cx('k:p-4 sm:k:p-5', className)} />;
}
