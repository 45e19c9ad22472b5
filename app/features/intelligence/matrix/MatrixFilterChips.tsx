/*
 * Offers one chip for all products, one for each class and a last one for products still waiting
 * for data, each with its count. It keeps no state: the parent passes the current value and gets
 * the new one.
 */
import { matrixClassOrder, type ProductMatrix, productMatrixClasses } from '@torvi/contracts';
import { FilterChips } from '../shared/FilterChips.tsx';
import { matrixClassStyles } from '../shared/matrixClasses.tsx';
import type { MatrixFilter } from './matrixFilter.ts';

interface MatrixFilterChipsProps {
  matrix: ProductMatrix;
  /**
   * Undefined is a real option here, the one for all classes.
   */
  value: MatrixFilter | undefined;
  onChange: (value: MatrixFilter | undefined) => void;
}

/**
 * "Todas" counts `items`, so products that wait for data are only in the last chip's count. A
 * class icon has its class colour while its chip is not chosen. Once chosen, it gets no colour of
 * its own and inherits the one around it.
 */
export const MatrixFilterChips = ({
  matrix: { items, counts },
  value,
  onChange,
}: MatrixFilterChipsProps) => (
  <FilterChips<MatrixFilter | undefined>
    label="Filtrar por classe"
    value={value}
    onChange={onChange}
    options={[
      { value: undefined, label: 'Todas', count: items.length },
      ...matrixClassOrder.map((name) => ({
        value: name,
        label: productMatrixClasses[name].plural,
        count: counts[name],
        icon: (
          <span
            aria-hidden="true"
            className="contents"
            style={value === name ? undefined : { color: matrixClassStyles[name].color }}
          >
            {matrixClassStyles[name].icon}
          </span>
        ),
      })),
      { value: 'aguardando', label: 'Aguardando dados', count: counts.waiting },
    ]}
  />
);
