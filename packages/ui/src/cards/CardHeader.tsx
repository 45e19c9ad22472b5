/*
 * Lays out the top of a card: an optional eyebrow, the title as an `<h2>` and an optional subtitle
 * on the left, with actions on the right. Only the subtitle passes through `unbrokenFigures`.
 */
import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';
import { unbrokenFigures } from '../lib/unbrokenFigures.ts';
import { Eyebrow } from './Eyebrow.tsx';

interface CardHeaderProps {
  title: ReactNode;
  subtitle?: ReactNode;
  eyebrow?: ReactNode;
  /** Buttons or links at the right of the title. */
  action?: ReactNode;
  className?: string | undefined;
}

export function CardHeader({ title, subtitle, eyebrow, action, className }: CardHeaderProps) {
  // With a subtitle or eyebrow, the text takes several lines and the actions align with its top. A
  // title alone is centred against them.
  return (
    <header
      className={cx(
        'k:flex narrow:k:flex-wrap k:gap-3 k:px-4 k:pt-4 sm:k:px-5 sm:k:pt-5',
        subtitle || eyebrow ? 'k:items-start' : 'k:items-center',
        className,
      )}
    >
      <div className="min-w-0 narrow:min-w-min grow narrow:basis-0">
        {eyebrow && <Eyebrow>{eyebrow}</Eyebrow>}
        <h2 className="text-title font-semibold">{title}</h2>
        {subtitle && <p className="text-caption text-ink-3">{unbrokenFigures(subtitle)}</p>}
      </div>
      {action && (
        <div className="flex min-h-6 shrink-0 items-center gap-2 narrow:shrink">{action}</div>
      )}
    </header>
  );
}
