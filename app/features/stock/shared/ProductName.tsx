interface ProductNameProps {
  name: string;
  variant: string | null;
}

/** A product with its size and colour, which stay together where a line breaks. */
export const ProductName = ({ name, variant }: ProductNameProps) => (
  <>
    {name}
    {variant && (
      <>
        {' · '}
        <span className="inline-block">{variant}</span>
      </>
    )}
  </>
);
