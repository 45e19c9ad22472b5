/*
 * Shows a text area in the style shared with the other controls; a caller's own `aria-invalid`
 * wins over `invalid`, since it is spread later.
 */
import type { ComponentProps } from 'react';
import { cx } from '../lib/cx.ts';
import { controlClasses } from './controlClasses.ts';

export interface TextareaProps extends ComponentProps<'textarea'> {
  invalid?: boolean | undefined;
}

export function Textarea({ invalid, rows = 4, className, ...rest }: TextareaProps) {
  return (
    <textarea
      aria-invalid={invalid || undefined}
      {...rest}
      rows={rows}
      className={cx(controlClasses, 'k:min-h-24 k:px-3.5 k:py-2.5', className)}
    />
  );
}
