import type { ReactNode } from 'react';
import { Link } from 'react-router';
import CaretRight from '~icons/ph/caret-right-bold';

interface PageTitleProps {
  title: ReactNode;
  /** Parent page, linked before the title. */
  crumb?: { to: string; label: string } | undefined;
}

export function PageTitle({ title, crumb }: PageTitleProps) {
  const isText = typeof title === 'string' || typeof title === 'number';
  const heading = isText ? <h1 className="cut text-title font-semibold">{title}</h1> : title;
  if (!crumb) return heading;

  return (
    // If the link to the parent page and the title don't fit on one line, only the title is visible. The link appears
    // when it gets the focus.
    <div className="flex h-6 min-w-0 flex-wrap content-end items-center gap-x-1.5 gap-y-4 overflow-clip [overflow-clip-margin:0.25rem] has-focus-visible:flex-nowrap">
      <nav aria-label="Trilha" className="hidden shrink-0 items-center gap-1.5 xl:flex">
        <Link to={crumb.to} className="touch-area text-title text-ink-3 hover:text-ink">
          {crumb.label}
        </Link>
        <CaretRight aria-hidden="true" className="size-3.5 text-ink-3" />
      </nav>
      {heading}
    </div>
  );
}
