import { cx, Eyebrow } from '@torvi/ui';
import type { ReactNode } from 'react';

interface PageIntroProps {
  /** What the page is called. */
  eyebrow: string;
  /** What it answers. One word may take a `Highlight`. */
  title: ReactNode;
  /** For the first page of an area. */
  large?: boolean | undefined;
  description: ReactNode;
  /** What changes the answer, such as its month. */
  children?: ReactNode;
}

/** Says what a page answers, before it does. */
export function PageIntro({
  eyebrow,
  title,
  large = false,
  description,
  children,
}: PageIntroProps) {
  return (
    <header className="flex flex-wrap items-end justify-between gap-4">
      <div className="max-w-140">
        <Eyebrow>{eyebrow}</Eyebrow>
        <h2 className={cx('text-heading font-semibold', large && 'lg:text-greeting')}>{title}</h2>
        <p className="mt-1 text-pretty text-ink-2">{description}</p>
      </div>
      {children}
    </header>
  );
}
