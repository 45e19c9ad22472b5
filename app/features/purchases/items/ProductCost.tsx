/*
 * Reduces the unit costs of a product's lines to their distinct values: a single value is shown or
 * offered in a field, several are replaced by a text. The component keeps no cost of its own, so a
 * typed amount reaches the lines only through onChange.
 */
import { formatMoney, singularUnit } from '@torvi/contracts';
import { MoneyInput, useIsDesktop } from '@torvi/ui';
import type { DraftLineGroup } from '../shared/purchaseDraft.ts';
import { finalCostText } from './ProductHead.tsx';

interface ProductCostProps {
  group: DraftLineGroup;
  finalUnitCents: number;
  editable: boolean;
  onChange: (cents: number) => void;
}

/** Shows or edits the unit cost of a product. If its variants have different costs, a text says so instead. */
export function ProductCost({ group, finalUnitCents, editable, onChange }: ProductCostProps) {
  const isDesktop = useIsDesktop();
  // The set drops repeated costs: 1000, 1000 and 2000 give costCents 1000 and otherCosts [2000]. A
  // group without lines counts as having the common cost 0.
  const [costCents = 0, ...otherCosts] = new Set(group.lines.map(({ line }) => line.unitCostCents));
  const unit = group.lines[0]?.line.unit ?? 'un';
  const isCommon = otherCosts.length === 0;
  // On desktop ProductHead shows the final cost, so it is added here only on small screens, and
  // only above 0.
  const final = !isDesktop && finalUnitCents > 0 && (
    <span className="block text-caption text-ink-3 tabular-nums">
      {finalCostText(finalUnitCents, unit)}
    </span>
  );

  if (!isCommon || !editable) {
    return (
      <p className="shrink-0 text-label text-ink-2">
        {isCommon
          ? `${formatMoney(costCents)} por ${singularUnit(unit)}`
          : 'Custos diferentes por variação'}
        {final}
      </p>
    );
  }
  return (
    <div className="flex shrink-0 items-center justify-between gap-3 lg:grid lg:w-34 lg:gap-1">
      <p className="text-label lg:text-caption lg:text-ink-2">
        Custo por {singularUnit(unit)}
        {final}
      </p>
      <MoneyInput
        aria-label={`Custo por ${singularUnit(unit)} de ${group.title}`}
        allowEmpty
        placeholder="–"
        value={costCents}
        onChange={onChange}
        className="w-34 shrink-0 [&_input]:text-right lg:[&_input]:h-9 lg:[&_input]:rounded-md lg:[&_input]:pr-2.5"
      />
    </div>
  );
}
