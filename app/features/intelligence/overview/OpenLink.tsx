/*
 * Renders a router link with the look of a link button and a decorative arrow after its text.
 */
import { buttonClasses, cx } from '@torvi/ui';
import { Link } from 'react-router';
import ArrowRight from '~icons/ph/arrow-right-bold';

interface OpenLinkProps {
  to: string;
  /**
   * The explicit undefined lets a caller pass on its own optional className under
   * exactOptionalPropertyTypes.
   */
  className?: string | undefined;
  children: string;
}

/** Leads from a finding to where it is looked into. */
export function OpenLink({ to, className, children }: OpenLinkProps) {
  return (
    <Link to={to} className={cx(buttonClasses({ variant: 'link' }), 'text-label', className)}>
      {children} <ArrowRight aria-hidden="true" className="size-3.5" />
    </Link>
  );
}
