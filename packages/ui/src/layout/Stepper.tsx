/*
 * Shows numbered steps in a row, joined by a line that fills up as steps are completed. The state
 * of each step follows from comparing its index with `current`, and that state selects colours,
 * marker and screen reader hint. The component keeps no state: pressing a completed step only
 * reports its index, and the caller has to change `current`.
 */
import type { ReactNode } from 'react';
import Check from '~icons/ph/check-bold';
import { cx } from '../lib/cx.ts';

interface StepItem {
  /**
   * Also the React key of the step, so labels must be unique within a stepper.
   */
  label: string;
  /**
   * Hidden on narrow screens, so it shouldn't hold anything the user can't do without.
   */
  description?: ReactNode;
}

interface StepperProps {
  /**
   * A plain string is short for a step with only a label.
   */
  steps: readonly (string | StepItem)[];
  /** Index of the current step, from 0. Equal to the number of steps: all are done. */
  current: number;
  /** Called with the index of a completed step that the user presses to go back. Absent: steps can't be pressed. */
  onStepClick?: ((position: number) => void) | undefined;
  className?: string | undefined;
}

/**
 * Styles and hint for each state. The hints are Portuguese for "completed" and "current step", and
 * are read only by screen readers. Steps still to come have none.
 */
const looks = {
  done: {
    marker: 'bg-primary text-on-primary',
    label: 'text-ink',
    hint: '(concluída)',
  },
  current: {
    marker:
      'bg-surface text-primary-strong inset-ring-2 inset-ring-primary ring-4 ring-primary-soft',
    label: 'font-semibold text-ink',
    hint: '(etapa atual)',
  },
  todo: {
    marker: 'bg-surface text-ink-3 inset-ring-[1.5px] inset-ring-line-strong',
    label: 'text-ink-3',
    hint: undefined,
  },
};

export function Stepper({ steps, current, onStepClick, className }: StepperProps) {
  return (
    // The last column is only as wide as its label, and the other steps share the remaining width.
    <ol
      className={cx('k:@container k:isolate k:grid', className)}
      style={{ gridTemplateColumns: `repeat(${steps.length - 1}, minmax(min-content, 1fr)) auto` }}
    >
      {steps.map((item, position) => {
        const step = typeof item === 'string' ? { label: item } : item;
        const state = position < current ? 'done' : position === current ? 'current' : 'todo';
        const look = looks[state];
        // Built once, because it is shown either inside a button or directly in the list item. The
        // marker needs `z-1` to lie above the connecting line, and `isolate` on the list keeps
        // that stacking within the stepper.
        const content = (
          <>
            <span
              className={cx(
                'relative z-1 mb-1.5 grid size-7 place-items-center rounded-full text-caption font-semibold transition-colors duration-base',
                look.marker,
              )}
            >
              {state === 'done' ? <Check aria-hidden="true" className="size-3.5" /> : position + 1}
            </span>
            <span
              className={cx(
                'block text-micro tracking-tight @min-[24rem]:text-caption @min-[24rem]:tracking-normal',
                look.label,
              )}
            >
              {step.label}
              {look.hint && <span className="sr-only"> {look.hint}</span>}
            </span>
            {step.description && (
              <span className="hidden text-caption text-ink-3 sm:block">{step.description}</span>
            )}
          </>
        );

        // Each step except the last draws the line to the next one, filled only if the step itself
        // is done. With `current` 1, the line after step 0 is filled and the one after step 1 is
        // empty. Its offset of 3.25 plus half its height of 0.5 gives 3.5, the middle of a marker
        // of size 7.
        return (
          <li
            key={step.label}
            aria-current={state === 'current' ? 'step' : undefined}
            className="relative not-last:pe-1.5"
          >
            {position < steps.length - 1 && (
              <span
                aria-hidden="true"
                className="absolute top-3.25 left-0 h-0.5 w-full bg-line-strong"
              >
                <span
                  className={cx(
                    'block h-full origin-left bg-primary transition-transform duration-500 ease-standard motion-reduce:transition-none',
                    position >= current && 'scale-x-0',
                  )}
                />
              </span>
            )}
            {onStepClick && state === 'done' ? (
              <button
                type="button"
                onClick={() => onStepClick(position)}
                className="w-full text-left"
              >
                {content}
              </button>
            ) : (
              content
            )}
          </li>
        );
      })}
    </ol>
  );
}
