import { matrixClassOrder, type ProductMatrix, productMatrixClasses } from '@torvi/contracts';
import { Chip } from '@torvi/ui';
import type { ReactNode } from 'react';
import { matrixClassStyles } from '../shared/matrixClasses.tsx';
import type { MatrixFilter } from './matrixFilter.ts';

interface MatrixFilterChipsProps {
  matrix: ProductMatrix;
  value: MatrixFilter | undefined;
  onChange: (value: MatrixFilter | undefined) => void;
}

export function MatrixFilterChips({ matrix, value, onChange }: MatrixFilterChipsProps) {
  const { items, counts } = matrix;
  const chip = (name: MatrixFilter | undefined, label: string, count: number, icon?: ReactNode) => (
    <Chip
      key={label}
      // A link may choose one that lies outside the row.
      ref={value === name ? reveal : undefined}
      selected={value === name}
      onClick={() => onChange(name)}
      icon={icon}
      className="h-9"
    >
      {label} <span className="font-normal tabular-nums opacity-80">{count}</span>
    </Chip>
  );
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms.
    <div
      role="group"
      aria-label="Filtrar por classe"
      className="relative -mx-4 -my-1 flex gap-2 overflow-x-auto px-4 py-1 scrollbar-none sm:-mx-6 sm:px-6"
    >
      {chip(undefined, 'Todas', items.length)}
      {matrixClassOrder.map((name) => {
        const { icon, color } = matrixClassStyles[name];
        return chip(
          name,
          productMatrixClasses[name].plural,
          counts[name],
          <span
            aria-hidden="true"
            className="contents"
            style={value === name ? undefined : { color }}
          >
            {icon}
          </span>,
        );
      })}
      {chip('aguardando', 'Aguardando dados', counts.waiting)}
    </div>
  );
}

/** Moves the row alone: `scrollIntoView` would also pull the page. */
function reveal(chip: HTMLElement | null) {
  const row = chip?.parentElement;
  if (chip && row) row.scrollLeft = chip.offsetLeft - (row.clientWidth - chip.offsetWidth) / 2;
}
