import { buttonClasses, cx } from '@torvi/ui';
import { Link, type LinkProps } from 'react-router';
import ArrowRight from '~icons/ph/arrow-right-bold';

interface TextLinkProps extends LinkProps {
  arrow?: boolean;
}

/** Shows a link within a text or card header, in the size of the text around it. */
export function TextLink({ arrow, className, children, ...link }: TextLinkProps) {
  return (
    <Link {...link} className={cx(buttonClasses({ variant: 'link' }), className)}>
      {children}
      {arrow && <ArrowRight aria-hidden="true" />}
    </Link>
  );
}
