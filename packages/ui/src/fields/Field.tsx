/*
 * Lays out a label, a control and one message, and ties them together by ids for screen readers.
 * The child function must put the ids and flags it receives on its control. The message is the
 * caller's `error`, held back while the user types, or else a text set when the browser finds the
 * control invalid. The hint takes its place while there is neither.
 */
import { type ReactNode, useEffect, useId, useRef, useState } from 'react';
import WarningCircle from '~icons/ph/warning-circle-fill';
import { cx } from '../lib/cx.ts';
import { unbrokenFigures } from '../lib/unbrokenFigures.ts';
import { blankControlIn } from './missingField.ts';
import { useErrorAfterTyping } from './useErrorAfterTyping.ts';

/** Props for the control inside a `Field`, which link it to the label and the message. */
export interface FieldControl {
  id: string;
  'aria-invalid': true | undefined;
  'aria-required': true | undefined;
  'aria-describedby': string | undefined;
}

export interface FieldProps {
  label?: ReactNode;
  hint?: ReactNode;
  /** Error message, shown in place of the hint once the user pauses typing. */
  error?: ReactNode;
  required?: boolean | undefined;
  className?: string | undefined;
  children: (control: FieldControl) => ReactNode;
}

export function Field({ label, hint, error, required, className, children }: FieldProps) {
  const id = useId();
  const box = useRef<HTMLDivElement>(null);
  const [missing, setMissing] = useState('');
  // Set during rendering, so that the caller's error replaces this text before anything is shown.
  // The check on `missing` keeps it from looping.
  if (missing && error) setMissing('');
  // Runs after every render, since a value can also be set without typing.
  useEffect(() => {
    // Without the check on `missing`, an effect that runs after every render could keep causing
    // new ones.
    if (missing && !blankControlIn(box.current)) setMissing('');
  });
  const isTold = useErrorAfterTyping(Boolean(error));
  // While an error is held back, `missing` is already cleared, so this is '' and the hint stays.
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
