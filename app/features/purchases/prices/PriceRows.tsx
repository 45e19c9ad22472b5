/*
 * Lays out the price rows in two forms: a table for wide screens and a list of cards for narrow
 * ones. Both take the same props, so the parent can swap one for the other. Each form passes its
 * rows through RowBlocks, turns newPriceOf into a plain number per row and hands the remaining
 * props on to a memoized row component. The rows arrange the shared cells from PriceFacts.tsx and
 * add the product with its warning.
 */
import { Badge, cx, Thumbnail } from '@torvi/ui';
import { memo, type ReactNode } from 'react';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import {
  CostFacts,
  CurrentPriceFacts,
  NewPriceField,
  type PricedRowProps,
  SuggestionFacts,
  UseSuggestion,
} from './PriceFacts.tsx';
import type { PriceRow } from './priceRows.ts';

/**
 * Props for a whole list: the two values that differ from row to row are left out and replaced by
 * the rows and a lookup function.
 */
interface PriceRowsProps extends Omit<PricedRowProps, 'row' | 'newPriceCents'> {
  rows: readonly PriceRow[];
  /**
   * Called while the list renders and not passed on to the rows. A row gets the resulting number,
   * so a new function after a keystroke doesn't defeat its memo.
   */
  newPriceOf: (row: PriceRow) => number;
}

/** Lists the sale prices in a table, on desktops. */
export function PriceTable({ rows, newPriceOf, ...rest }: PriceRowsProps) {
  // With table-fixed, the column widths come from the header cells, not from the contents. Below
  // its minimum width, the table scrolls sideways inside the wrapper.
  return (
    <div className="overflow-x-auto">
      <table aria-label="Preços de venda" className="w-full min-w-168 table-fixed">
        <thead className="text-caption text-ink-3">
          <tr className="text-left [&>th]:px-2 [&>th]:pb-2.5 [&>th]:font-medium">
            <th className="pl-5!">Produto</th>
            <th className="w-34 xl:w-46">Custo médio</th>
            <th className="w-30 xl:w-36">Preço atual</th>
            <th className="w-28 xl:w-42">Sugerido</th>
            <th className="w-42 pr-5! xl:w-44">Novo preço</th>
          </tr>
        </thead>
        <RowBlocks rows={rows} as="tbody" rowHeight={86}>
          {(row) => <TableRow key={row.key} row={row} newPriceCents={newPriceOf(row)} {...rest} />}
        </RowBlocks>
      </table>
    </div>
  );
}

// Memoized, because a purchase may have hundreds of rows: only the changed row renders again.
const TableRow = memo(function TableRow(props: PricedRowProps) {
  // memo compares props by identity, so `row` and `onChange` must stay the same objects between
  // renders for a row to be skipped. The tinted background marks a row whose entered price differs
  // from the current one.
  const { row, newPriceCents } = props;
  return (
    <tr
      className={cx(
        'border-t border-line align-top transition-colors duration-fast [&>td]:px-2 [&>td]:py-3',
        newPriceCents !== row.currentPrice && 'bg-primary-soft',
      )}
    >
      <td className="pl-5!">
        <Goods row={row} warning="Preço abaixo do custo" />
      </td>
      <td>
        <CostFacts row={row} />
      </td>
      <td>
        <CurrentPriceFacts {...props} />
      </td>
      <td>
        <SuggestionFacts {...props} />
      </td>
      <td className="pr-5!">
        <div className="grid grid-cols-1 justify-items-start gap-1.5">
          <NewPriceField {...props} />
          <UseSuggestion {...props} label="Usar" />
        </div>
      </td>
    </tr>
  );
});

/** Lists the sale prices on phones and tablets. */
export function PriceList({ rows, newPriceOf, ...rest }: PriceRowsProps) {
  // The estimated height is larger than in the table (280 instead of 86), because a card stacks
  // the facts and the input.
  return (
    <RowBlocks rows={rows} as="ul" rowHeight={280}>
      {(row) => <ListRow key={row.key} row={row} newPriceCents={newPriceOf(row)} {...rest} />}
    </RowBlocks>
  );
}

/**
 * Shows the same facts as TableRow, but fills the place of the button with the text "Novo preço"
 * when there is nothing to take over, so the input keeps a visible caption on the left.
 */
const ListRow = memo(function ListRow(props: PricedRowProps) {
  const { row, newPriceCents } = props;
  return (
    <li
      className={cx(
        'grid grid-cols-1 gap-3 border-t border-line px-4 py-4 transition-colors duration-fast sm:px-5',
        newPriceCents !== row.currentPrice && 'bg-primary-soft',
      )}
    >
      <Goods row={row} warning="Abaixo do custo" />
      <dl className="grid grid-cols-1 gap-2">
        <Line label="Custo médio">
          <CostFacts row={row} />
        </Line>
        <Line label="Preço atual">
          <CurrentPriceFacts {...props} />
        </Line>
        <Line label="Sugerido">
          <SuggestionFacts {...props} />
        </Line>
      </dl>
      <div className="flex items-center justify-between gap-3">
        <UseSuggestion
          {...props}
          label="Usar sugestão"
          otherwise={<span className="text-label text-ink-2">Novo preço</span>}
        />
        <div className="w-40">
          <NewPriceField {...props} />
        </div>
      </div>
    </li>
  );
});

/**
 * One term and its value; it belongs inside a `dl`, where a `div` may group such a pair.
 */
function Line({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div className="flex items-baseline justify-between gap-4">
      <dt className="shrink-0 text-label text-ink-2">{label}</dt>
      <dd className="text-right">{children}</dd>
    </div>
  );
}

/**
 * The caller supplies the warning text, since the card has a shorter wording than the table. The
 * picture is hidden between the lg and xl breakpoints, which leaves the narrow product column to
 * the text.
 */
function Goods({ row, warning }: { row: PriceRow; warning: string }) {
  const { title, subtitle, thumbUrl, belowCost } = row;
  return (
    <div className="flex items-start gap-2.5">
      <span className="lg:max-xl:hidden">
        <Thumbnail name={title} src={thumbUrl} size={40} rounded="lg" />
      </span>
      <div className="min-w-0">
        <p className="font-medium wrap-anywhere">{title}</p>
        <p className="text-caption text-ink-3 wrap-anywhere">{subtitle}</p>
        {belowCost && (
          <Badge tone="danger" className="mt-1">
            {warning}
          </Badge>
        )}
      </div>
    </div>
  );
}
