/*
 * Renders one product of a purchase with its variants: totals at the top, a notice about lines to
 * check, the quantity table, a cost for all lines and, once expanded, the single lines. The
 * figures are derived from `group.lines` on each render, and `landed` adds the costs by position.
 * Edits leave through `actions`, addressed by line keys, the group's key or the product's id. New
 * props render a block again only if `isSameBlock` finds a difference in its lines, costs or
 * display flags.
 */
import {
  countLabel,
  type LandedCost,
  purchaseLineTotalCents,
  roundHalfUp,
  sumOf,
} from '@torvi/contracts';
import { Button, cx, IconButton, useIsDesktop } from '@torvi/ui';
import { memo, useDeferredValue } from 'react';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import CaretDown from '~icons/ph/caret-down-bold';
import Table from '~icons/ph/table';
import Warning from '~icons/ph/warning-fill';
import { lacksVariant, purchaseLineIssue } from '../shared/lineIssue.ts';
import { type DraftLineGroup, goodsIn } from '../shared/purchaseDraft.ts';
import { GroupGradeTable } from './GroupGradeTable.tsx';
import { LineHeads } from './LineHeads.tsx';
import { LineButton, LineRow } from './LineRow.tsx';
import type { LineActions } from './lineActions.ts';
import { ProductCost } from './ProductCost.tsx';
import { ProductHead } from './ProductHead.tsx';

interface ProductBlockProps {
  group: DraftLineGroup;
  /** Costs of the group's lines including freight, other costs and discount, in the same order as the lines. */
  landed: readonly (LandedCost | undefined)[];
  /**
   * Held by the parent: the footer button only asks for a change through `actions.toggle`.
   */
  isExpanded: boolean;
  editable: boolean;
  showReceived: boolean;
  /**
   * Not part of the comparison in `isSameBlock`. A block that skips rendering keeps the object it
   * got before, so those callbacks must go on working.
   */
  actions: LineActions;
}

/** Shows a product with variants: the quantities of each colour and size, and their costs. */
export const ProductBlock = memo((props: ProductBlockProps) => {
  const { group, landed, isExpanded, editable, showReceived, actions } = props;
  const { key, title, productId } = group;
  // The table may have 300 cells, so it renders after the fields, to keep typing fast.
  const shownGroup = useDeferredValue(group);
  // Comes from the current group, not from the deferred one, so totals and issues are up to date
  // even while the table lags behind.
  const lines = group.lines.map(({ line }) => line);
  // Removing the product or changing its cost applies to all of these lines.
  const keys = lines.map((line) => line.key);
  // All variants have the same unit, so there is only one total.
  const [bought] = goodsIn(lines);
  // A line without a calculated cost counts as 0, so the sum is partial until all costs are there.
  const landedCents = sumOf(landed, (cost) => cost?.landedTotalCents ?? 0);
  // Average per piece over all lines, not the average of their unit costs. Landed totals of 1000
  // and 2002 cents for 4 pieces give 3002 / 4 = 750.5, rounded to 751. With nothing in `bought`,
  // the result is 0.
  const finalUnitCents = bought ? roundHalfUp(landedCents / bought.quantity) : 0;
  // Counts the lines that have an issue, not the issues.
  const issues = lines.filter(purchaseLineIssue).length;
  // Undefined removes the button for editing the grade, which needs both an editable purchase and
  // a linked product.
  const editGrade = editable && productId ? () => actions.editGrade(productId) : undefined;
  const shownToggle = toggleText(isExpanded, editable);
  // Decides where that button appears: in the footer if no line lacks its variant, otherwise in
  // the notice about lines to check.
  const isSpread = !lines.some(lacksVariant);

  return (
    <section aria-label={title} className="pt-3.5 pb-1">
      <ProductHead
        group={group}
        bought={bought}
        valueCents={sumOf(lines, purchaseLineTotalCents)}
        finalUnitCents={finalUnitCents}
        onRemove={editable ? () => actions.remove(keys) : undefined}
      />
      {issues > 0 && (
        <div className="mx-4 mt-2 flex flex-wrap items-center gap-x-4 gap-y-2 lg:mx-5">
          <p className="flex items-center gap-1.5 text-label font-medium text-warning">
            <Warning aria-hidden="true" className="size-4 shrink-0" />
            {countLabel(issues, 'linha', 'linhas')} para conferir
          </p>
          {editGrade && !isSpread && (
            <Button
              variant="soft"
              size="sm"
              leftIcon={<Table />}
              aria-label={`Distribuir por tamanho, ${title}`}
              className="max-lg:w-full"
              onClick={editGrade}
            >
              Distribuir por tamanho
            </Button>
          )}
        </div>
      )}
      <div
        className={cx(
          'mt-2 grid grid-cols-1 gap-3 px-4 lg:flex lg:items-end lg:gap-5 lg:pl-5',
          editable ? 'lg:pr-13.5' : 'lg:pr-5',
        )}
      >
        <div className="-mx-1 min-w-0 grow overflow-x-auto">
          <GroupGradeTable group={shownGroup} showReceived={showReceived} />
        </div>
        <ProductCost
          group={group}
          finalUnitCents={finalUnitCents}
          editable={editable}
          onChange={(cents) => actions.changeCost(keys, cents)}
        />
      </div>
      <footer className="flex min-h-11 items-center justify-between pr-2 pl-4 lg:pl-5">
        <button
          type="button"
          aria-expanded={isExpanded}
          aria-label={`${shownToggle}, ${title}`}
          onClick={() => actions.toggle(key)}
          className="touch-area flex min-w-0 items-center gap-1 text-left lg:gap-1.5 text-caption font-medium text-ink-2 hover:text-ink"
        >
          <CaretDown
            aria-hidden="true"
            className={cx(
              'size-3 shrink-0 transition-transform duration-base ease-standard',
              isExpanded && 'rotate-180',
            )}
          />
          {shownToggle}
        </button>
        {editGrade && isSpread && <EditGradeButton title={title} onClick={editGrade} />}
      </footer>
      {isExpanded && <ProductLines {...props} />}
    </section>
  );
}, isSameBlock);

/**
 * Tells whether a block can skip rendering. Compares the lines, because the group is a new object on every keystroke.
 */
function isSameBlock(before: ProductBlockProps, after: ProductBlockProps): boolean {
  // The lengths must be compared too: going from lines a, b to just a, `every` would find a match
  // at index 0 and miss the removal. Lines are compared by reference, but costs by their total, so
  // a recalculated cost object with the same amount doesn't cause a render.
  return (
    before.isExpanded === after.isExpanded &&
    before.editable === after.editable &&
    before.showReceived === after.showReceived &&
    before.group.lines.length === after.group.lines.length &&
    after.group.lines.every(({ line }, at) => line === before.group.lines[at]?.line) &&
    after.landed.every((cost, at) => cost?.landedTotalCents === before.landed[at]?.landedTotalCents)
  );
}

function toggleText(isExpanded: boolean, editable: boolean): string {
  if (isExpanded) return 'Esconder as linhas';
  return editable ? 'Linha por linha (desconto, custo diferente)' : 'Ver linha por linha';
}

function EditGradeButton({ title, onClick }: { title: string; onClick: () => void }) {
  // The phone version has no visible text, so its `aria-label` is what names the button.
  return useIsDesktop() ? (
    <Button
      variant="ghost"
      size="sm"
      leftIcon={<Table />}
      aria-label={`Editar grade de ${title}`}
      onClick={onClick}
    >
      Editar grade
    </Button>
  ) : (
    <IconButton size="sm" aria-label={`Editar a grade de ${title}`} onClick={onClick}>
      <Table />
    </IconButton>
  );
}

function ProductLines({ group, landed, editable, showReceived, actions }: ProductBlockProps) {
  const isDesktop = useIsDesktop();
  // The two components share their props, so one call serves both. When the layout changes, React
  // mounts new rows, because the component type differs.
  const Row = isDesktop ? LineRow : LineButton;
  // Pairs each line with its cost while the index still refers to the full list. The render
  // function below gets a row without an index.
  const rows = group.lines.map(({ line }, at) => ({ line, cost: landed[at] }));
  // The row height of 60 corresponds to the `min-h-15` of LineRow at the default spacing scale, so
  // the two belong together.
  return (
    <div className="border-t border-line">
      {isDesktop && <LineHeads first="Variação" editable={editable} className="pt-2.5 pb-1" />}
      <RowBlocks as="ul" rows={rows} rowHeight={60}>
        {({ line, cost }) => (
          <li key={line.key} className="border-line not-first:border-t">
            <Row
              line={line}
              finalUnitCents={cost?.landedUnitCostCents}
              isInProduct
              editable={editable}
              showReceived={showReceived}
              actions={actions}
            />
          </li>
        )}
      </RowBlocks>
    </div>
  );
}
