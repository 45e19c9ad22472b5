import type { ReactNode } from 'react';

interface ProductNameProps {
  name: ReactNode;
  variant: string | null | undefined;
  /** CSS classes for the size and colour. */
  className?: string | undefined;
}

/** Shows a product's name with its size and colour. These two stay together when the line wraps. */
export const ProductName = ({ name, variant, className = '' }: ProductNameProps) => (
  <>
    {name}
    {variant && (
      <>
        {'\u00a0· '}
        <span className={`inline-block in-[.cut]:inline ${className}`}>{variant}</span>
      </>
    )}
  </>
);
