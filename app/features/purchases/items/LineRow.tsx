/*
 * Renders one purchase line in two forms: a grid row with inline fields for desktops, and a single
 * button for phones. The line comes in as a prop and edits go out through `actions` with the
 * line's key, so a new total or badge appears once the parent passes a new line. Both forms are
 * memoized with a shallow comparison, which works only if unchanged lines keep their object. The
 * column template is shared with the headers and depends on the order of the cells in the row.
 */
import {
  formatMoney,
  formatQuantity,
  isFractionalUnit,
  purchaseLineTotalCents,
} from '@torvi/contracts';
import { Button, cx, MoneyInput, PriceTag, RowMenu, Thumbnail } from '@torvi/ui';
import { memo, useId } from 'react';
import GridNine from '~icons/ph/grid-nine';
import Link from '~icons/ph/link-simple';
import PencilSimple from '~icons/ph/pencil-simple';
import Trash from '~icons/ph/trash';
import { purchaseLineIssue } from '../shared/lineIssue.ts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';
import { InlineQtyInput } from './InlineQtyInput.tsx';
import type { LineActions } from './lineActions.ts';
import { amountsText, invoiceText, lineName, unitCode } from './lineTexts.ts';
import { PurchaseLineBadge } from './PurchaseLineBadge.tsx';

/**
 * Returns the column widths for headers and rows on desktops. In narrow cards, the final cost has no column of its own:
 * it is shown below the total.
 */
export const lineColumnClasses = (editable: boolean) =>
  cx(
    'grid items-center gap-x-2.5 pl-5',
    editable
      ? 'grid-cols-[minmax(0,1fr)_4.75rem_8.5rem_minmax(7rem,auto)_2rem] pr-3 @min-[48rem]:grid-cols-[minmax(0,1fr)_4.75rem_8.5rem_minmax(7rem,auto)_minmax(5.25rem,auto)_2rem]'
      : 'grid-cols-[minmax(0,1fr)_4rem_6.75rem_minmax(7rem,auto)] pr-5 @min-[48rem]:grid-cols-[minmax(0,1fr)_4rem_6.75rem_minmax(7rem,auto)_minmax(5.25rem,auto)]',
  );

interface LineRowProps {
  /**
   * Compared by reference, so an edit must create a new object: a line changed in place wouldn't
   * render again.
   */
  line: PurchaseDraftLine;
  /** Unit cost including the line's share of freight, other costs and discount. Undefined: not calculated yet. */
  finalUnitCents: number | undefined;
  /** True: the line is below its product, so it needs no image. */
  isInProduct?: boolean | undefined;
  /**
   * False: quantity and cost become plain text, and the menu and its column are left out.
   */
  editable: boolean;
  /**
   * True: adds the received quantity, in the success colour once it reaches the purchased one.
   * Receiving more than was purchased also counts as complete.
   */
  showReceived: boolean;
  /**
   * Must stay the same object between renders, or every memoized line renders again.
   */
  actions: LineActions;
}

// Memoized, because a purchase may have 500 lines: only changed lines render again.
export const LineRow = memo(function LineRow({
  line,
  finalUnitCents,
  isInProduct = false,
  editable,
  showReceived,
  actions,
}: LineRowProps) {
  const { key, unit, quantity, unitCostCents, discountCents, receivedQty } = line;
  // The inputs refer to the row's hidden form by this id, so they belong to it without being
  // nested in it. It must be unique among the rows.
  const form = useId();
  const name = lineName(line, isInProduct);
  // False for a line below its product, and React renders nothing for false.
  const invoiced = !isInProduct && invoiceText(line);
  // A ready answer to the line's issue. One click applies its `changes` to the line, so it is
  // offered only while editing.
  const answer = editable ? purchaseLineIssue(line)?.answer : undefined;
  // Tests for undefined, not for a falsy value, so a calculated cost of 0 is shown as money and
  // not as a dash.
  const finalCost = finalUnitCents === undefined ? '–' : formatMoney(finalUnitCents);
  // The cells must follow the order of the column template. The final cost is in the markup twice,
  // and container queries show one of them: below 48rem the one under the total, from 48rem the
  // one in its own column.
  return (
    <div className={cx(lineColumnClasses(editable), 'min-h-15 py-2 text-label')}>
      <div className="flex min-w-0 items-center gap-3">
        {/* Each row has its own form. On every keystroke, browsers search the field's whole form for fields to fill
            in, which is slow if all rows share one form. */}
        <form id={form} hidden />
        {!isInProduct && (
          <span className="@max-[42rem]:hidden">
            <Thumbnail name={name} src={line.thumbUrl} size={40} rounded="lg" />
          </span>
        )}
        <div className="min-w-0">
          <p className="line-clamp-2 text-body font-semibold wrap-anywhere">{name}</p>
          <p className="flex flex-wrap items-center gap-x-1.5 gap-y-0.5 text-caption wrap-anywhere text-ink-3">
            {invoiced}
            <PurchaseLineBadge line={line} />
          </p>
          {answer && (
            <Button
              size="sm"
              variant="outline"
              aria-label={`${answer.text}, ${name}`}
              className="mt-1"
              onClick={() => actions.change(key, answer.changes)}
            >
              {answer.text}
            </Button>
          )}
        </div>
      </div>
      <div className="text-center tabular-nums">
        {editable ? (
          <InlineQtyInput
            form={form}
            label={`Quantidade de ${name}`}
            fractional={isFractionalUnit(unit)}
            value={quantity}
            onChange={(typed) => actions.change(key, { quantity: typed })}
          />
        ) : (
          formatQuantity(quantity)
        )}
        <span className="block text-micro tracking-normal text-ink-3">{unitCode(line)}</span>
      </div>
      {editable ? (
        <MoneyInput
          form={form}
          aria-label={`Custo de ${name}`}
          allowEmpty
          placeholder="–"
          value={unitCostCents}
          onChange={(cents) => actions.change(key, { unitCostCents: cents })}
          className="[&_input]:h-9 [&_input]:rounded-md [&_input]:pr-2 [&_input]:pl-7 [&_input]:text-right [&>span]:left-2.5 [&>span]:text-label"
        />
      ) : (
        <span className="tabular-nums">{formatMoney(unitCostCents)}</span>
      )}
      <div className="text-right whitespace-nowrap">
        <PriceTag cents={purchaseLineTotalCents(line)} />
        {discountCents > 0 && (
          <span className="block text-caption text-success">
            desconto {formatMoney(discountCents)}
          </span>
        )}
        <span className="block text-caption text-ink-3 tabular-nums @min-[48rem]:hidden">
          final {finalCost}
        </span>
        {showReceived && (
          <span
            className={cx(
              'block text-caption',
              receivedQty >= quantity ? 'text-success' : 'text-warning',
            )}
          >
            recebido {formatQuantity(receivedQty)}
          </span>
        )}
      </div>
      <div className="text-right whitespace-nowrap tabular-nums @max-[48rem]:hidden">
        {finalCost}
      </div>
      {editable && <LineMenu line={line} actions={actions} />}
    </div>
  );
});

/**
 * Menu at the end of an editable row. Its entries pass just the line's key, so the handlers must
 * look up the line themselves.
 */
function LineMenu({ line, actions }: Pick<LineRowProps, 'line' | 'actions'>) {
  const { key, productId, productHasVariants, variantName, description } = line;
  return (
    <RowMenu
      label={`Ações de ${variantName || description}`}
      size="sm"
      items={[
        {
          label: productId ? 'Trocar o produto' : 'Vincular ao cadastro',
          icon: <Link />,
          // Offered for linked and unlinked lines alike, and only the label differs. The flag is
          // what tells this call from the one that chooses a variant.
          onSelect: () => actions.link(key, false),
        },
        {
          label: 'Escolher a variação',
          icon: <GridNine />,
          hidden: !productId || !productHasVariants,
          // Needs a linked product that has variants, so the entry is hidden if either is missing.
          onSelect: () => actions.link(key, true),
        },
        {
          label: 'Unidade, desconto e detalhes',
          icon: <PencilSimple />,
          // The same action as a tap on the line on phones.
          onSelect: () => actions.open(key),
        },
        'separator',
        {
          label: 'Tirar da compra',
          icon: <Trash />,
          tone: 'danger',
          // `remove` takes a list, because ProductBlock uses it to remove all lines of a product
          // at once.
          onSelect: () => actions.remove([key]),
        },
      ]}
    />
  );
}

/** Shows a line of a purchase on phones. A tap opens its details. */
export const LineButton = memo(function LineButton({
  line,
  finalUnitCents,
  isInProduct = false,
  showReceived,
  actions,
}: LineRowProps) {
  // Takes the same props as LineRow, so ProductLines can render either one. `editable` isn't read
  // here, because the button has no fields of its own.
  const name = lineName(line, isInProduct);
  const invoiced = !isInProduct && invoiceText(line);
  // The wrappers inside are spans, because HTML allows only phrasing content in a button.
  return (
    <button
      type="button"
      onClick={() => actions.open(line.key)}
      className="flex w-full gap-3 px-4 py-3 text-left -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 active:bg-surface-3"
    >
      {!isInProduct && <Thumbnail name={name} src={line.thumbUrl} size={44} rounded="lg" />}
      <span className="min-w-0 grow">
        <span className="flex items-baseline justify-between gap-3">
          <span className="line-clamp-2 min-w-0 font-semibold wrap-anywhere">{name}</span>
          <PriceTag cents={purchaseLineTotalCents(line)} />
        </span>
        <span className="flex flex-wrap items-center gap-x-1.5 text-caption wrap-anywhere text-ink-3">
          {invoiced}
          <PurchaseLineBadge line={line} />
        </span>
        <span className="block text-caption wrap-anywhere text-ink-3 tabular-nums">
          {amountsText(line, finalUnitCents, showReceived)}
        </span>
      </span>
    </button>
  );
});
