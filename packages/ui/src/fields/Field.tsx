import { type ReactNode, useEffect, useId, useRef, useState } from 'react';
import WarningCircle from '~icons/ph/warning-circle-fill';
import { cx } from '../lib/cx.ts';
import { unbrokenFigures } from '../lib/unbrokenFigures.ts';
import { blankControlIn } from './missingField.ts';
import { useErrorAfterTyping } from './useErrorAfterTyping.ts';

/** Spread these onto the control, which ties it to its label and message. */
export interface FieldControl {
  id: string;
  'aria-invalid': true | undefined;
  'aria-required': true | undefined;
  'aria-describedby': string | undefined;
}

export interface FieldProps {
  label?: ReactNode;
  hint?: ReactNode;
  /** Takes the place of the hint, once typing pauses. */
  error?: ReactNode;
  required?: boolean | undefined;
  className?: string | undefined;
  children: (control: FieldControl) => ReactNode;
}

/** Label above, hint or error below. */
export function Field({ label, hint, error, required, className, children }: FieldProps) {
  const id = useId();
  const box = useRef<HTMLDivElement>(null);
  const [missing, setMissing] = useState('');
  if (missing && error) setMissing('');
  // However it was filled in.
  useEffect(() => {
    if (missing && !blankControlIn(box.current)) setMissing('');
  });
  const isTold = useErrorAfterTyping(Boolean(error));
  const fault = isTold ? error : missing;
  const hasError = Boolean(fault);
  const messageId = hasError ? `${id}-err` : hint ? `${id}-hint` : undefined;

  return (
    <div
      ref={box}
      className={cx('k:grid k:grid-cols-1 k:content-start k:gap-1.5', className)}
      onInvalidCapture={({ target }) =>
        setMissing(
          target instanceof HTMLSelectElement ? 'Escolha uma opção.' : 'Preencha este campo.',
        )
      }
    >
      {label && (
        <label htmlFor={id} className="text-label font-medium">
          {label}
          {required && (
            <span className="text-danger" aria-hidden="true">
              {' *'}
            </span>
          )}
        </label>
      )}
      {children({
        id,
        'aria-invalid': hasError || undefined,
        'aria-required': required || undefined,
        'aria-describedby': messageId,
      })}
      {hasError ? (
        <div
          id={messageId}
          role="alert"
          className="flex animate-appear gap-1 text-caption font-medium text-danger"
        >
          <WarningCircle className="mt-px size-4 shrink-0" aria-hidden="true" />
          <span className="min-w-0">{unbrokenFigures(fault)}</span>
        </div>
      ) : (
        hint && (
          <div id={messageId} className="text-caption text-ink-3">
            {unbrokenFigures(hint)}
          </div>
        )
      )}
    </div>
  );
}
