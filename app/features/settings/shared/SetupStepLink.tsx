/*
 * Draws one setup step as a link in one of two forms, depending on whether the step is done.
 */
import { cx } from '@torvi/ui';
import { Link } from 'react-router';
import CaretRight from '~icons/ph/caret-right-bold';
import CheckCircle from '~icons/ph/check-circle-fill';
import type { SetupStep } from './storeSetup.ts';

/**
 * The negative offset draws the focus outline inside the row.
 */
const linkClasses =
  'flex items-center px-4 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2';

/** Links to the page where a setup step is done. A completed step is shown smaller. */
export function SetupStepLink({ step }: { step: SetupStep }) {
  // The label replaces the link's content for screen readers, so "(feito)" tells them what the
  // strike-through and the hidden icon show.
  if (step.done) {
    return (
      <Link
        to={step.to}
        aria-label={`${step.title} (feito)`}
        className={cx(linkClasses, 'min-h-11 gap-3 py-2.5 text-caption text-ink-2')}
      >
        <CheckCircle aria-hidden="true" className="size-5 shrink-0 text-success" />
        <s>{step.title}</s>
      </Link>
    );
  }
  // The empty circle has the size of the check icon above, so titles line up in a mixed list.
  return (
    <Link to={step.to} aria-label={step.title} className={cx(linkClasses, 'gap-3 py-3.5')}>
      <span className="size-5 shrink-0 rounded-full border-2 border-control" />
      <span className="min-w-0 grow">
        <span className="block font-semibold">{step.title}</span>
        <span className="block text-caption text-pretty text-ink-2">{step.description}</span>
      </span>
      <CaretRight aria-hidden="true" className="size-4 shrink-0 text-ink-2" />
    </Link>
  );
}
