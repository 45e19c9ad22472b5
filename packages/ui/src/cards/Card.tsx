/*
 * Renders a `<div>` with the look from `cardClasses`, and takes `interactive` and `lift` out of
 * the props so that they don't end up as DOM attributes.
 */
import type { ComponentProps } from 'react';
import { cx } from '../lib/cx.ts';
import { type CardLook, cardClasses } from './cardClasses.ts';

export interface CardProps extends CardLook, ComponentProps<'div'> {}

export function Card({ interactive, lift, className, ...rest }: CardProps) {
  return <div {...rest} className={cx(cardClasses({ interactive, lift }), className)} />;
}
