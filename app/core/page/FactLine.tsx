import type { ReactElement } from 'react';

/**
 * Shows facts separated by dots: "3 vendas · ticket R$ 50,00". When the line wraps, the new line begins without a dot.
 */
export function FactLine({ facts }: { facts: readonly (string | ReactElement | false | null)[] }) {
  return (
    <span className="block overflow-x-clip">
      <span className="-ml-[0.75em] flex flex-wrap">
        {facts
          .filter((fact) => fact !== false && fact !== null)
          .map((fact, index) => (
            <span
              key={typeof fact === 'string' ? fact : fact.key}
              className="relative min-w-0 pl-[0.75em]"
            >
              {index > 0 && <span className="absolute left-0 w-[0.75em] text-center"> · </span>}
              {fact}
            </span>
          ))}
      </span>
    </span>
  );
}
