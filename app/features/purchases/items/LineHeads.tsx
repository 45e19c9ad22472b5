/*
 * Labels the columns above the desktop rows, using the same `lineColumnClasses` as the rows.
 * Headers and cells line up only if both get the same `editable` value.
 */
import { cx, Tooltip } from '@torvi/ui';
import { lineColumnClasses } from './LineRow.tsx';

const finalCost =
  'Custo de cada peça com o frete, as outras despesas e o desconto da nota divididos pelo valor dos itens. É o que entra no custo médio.';

interface LineHeadsProps {
  first: string;
  editable: boolean;
  className?: string | undefined;
}

/** Shows the column headers for the lines of a purchase, on desktops. */
export function LineHeads({ first, editable, className }: LineHeadsProps) {
  // The order must match the cells of LineRow. The last header disappears in narrow containers,
  // where the template has no column for it.
  return (
    <div
      className={cx(lineColumnClasses(editable), 'text-caption font-medium text-ink-3', className)}
    >
      <span>{first}</span>
      <span className="text-center">Qtd.</span>
      <span>Custo un.</span>
      <span className="text-right">Total</span>
      <Tooltip content={finalCost}>
        <button
          type="button"
          className="cursor-help text-right whitespace-nowrap @max-[48rem]:hidden"
        >
          Custo final
        </button>
      </Tooltip>
    </div>
  );
}
