import type { ReactNode } from 'react';
import { Link } from 'react-router';

interface SectionLinkProps {
  /** Id of the section. */
  to: string;
  className: string;
  children: ReactNode;
}

/** Links to a section of the same page. Adds no history entry, so the back button still leaves the page at once. */
export function SectionLink({ to, className, children }: SectionLinkProps) {
  return (
    <Link replace to={{ hash: to }} className={className}>
      {children}
    </Link>
  );
}
