import { cx, Eyebrow } from '@torvi/ui';
import type { ReactNode } from 'react';

interface PageIntroProps {
  /** Name of the page, shown above the title. */
  eyebrow: string;
  /** Headline about the content of the page. One word may be a `Highlight`. */
  title: ReactNode;
  /** Whether the title is larger, as on the first page of an area. */
  large?: boolean | undefined;
  description: ReactNode;
  /** Controls that change the content, such as the choice of a month. */
  children?: ReactNode;
}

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
