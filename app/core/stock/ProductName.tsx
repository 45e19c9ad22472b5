import type { ReactNode } from 'react';

interface ProductNameProps {
  name: ReactNode;
  variant: string | null | undefined;
  /** For the size and colour. */
  className?: string | undefined;
}

/** A product with its size and colour, which stay together where a line breaks. */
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
