import { Fragment } from 'react';

/** "3 vendas · ticket R$ 50,00", which only breaks between two facts. */
export function FactLine({ facts }: { facts: readonly (string | false | null)[] }) {
  return facts
    .filter((fact) => fact !== false && fact !== null)
    .map((fact, index) => (
      <Fragment key={fact}>
        {index > 0 && ' · '}
        <span className="whitespace-nowrap">{fact}</span>
      </Fragment>
    ));
}
