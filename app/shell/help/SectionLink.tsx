import type { ReactNode } from 'react';
import { Link } from 'react-router';

interface SectionLinkProps {
  /** The section's id. */
  to: string;
  className: string;
  children: ReactNode;
}

/** Leads to a section of this page. Going back still leaves the page at the first press. */
export function SectionLink({ to, className, children }: SectionLinkProps) {
  return (
    <Link replace to={{ hash: to }} className={className}>
      {children}
    </Link>
  );
}
