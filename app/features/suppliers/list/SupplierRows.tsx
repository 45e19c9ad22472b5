/*
 * Draws the supplier list in two layouts, rows of blocks for small screens and a table for the
 * desktop. Both get the same suppliers and a function that gives the path behind each name, so the
 * caller decides where a click leads. Small helpers at the end keep the marking of inactive
 * suppliers the same in both.
 */
import {
  countLabel,
  formatInteger,
  formatRelativeTime,
  joined,
  type Supplier,
} from '@torvi/contracts';
import { Badge, cx, Thumbnail } from '@torvi/ui';
import { Link } from 'react-router';
import { useNow } from '#core/browser/useNow.ts';
import { RecordTable } from '#core/page/RecordTable.tsx';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { cityText } from '../shared/supplierTexts.ts';

interface SupplierRowsProps {
  suppliers: readonly Supplier[];
  pathOf: (supplier: Supplier) => string;
}

/** Lists the suppliers on phones and tablets. */
export function SupplierList({ suppliers, pathOf }: SupplierRowsProps) {
  // The row height of 73 matches the classes below: min-h-18 is 72 pixels at the default root font
  // size, and the border adds 1. Change them together. Names and details may take two lines, so a
  // row can be taller than that. Suppliers without purchases show no count here, unlike in the
  // table.
  return (
    <div className="border-y border-line bg-surface">
      <RowBlocks rows={suppliers} as="ul" rowHeight={73}>
        {(supplier) => (
          <li key={supplier.id} className="border-b border-line last:border-b-0">
            <Link
              to={pathOf(supplier)}
              className="flex min-h-18 items-center gap-3 px-4 py-2.5 -outline-offset-2 active:bg-surface-2"
            >
              <Thumbnail name={supplier.name} size={42} />
              <span className="min-w-0 grow">
                <span className="flex items-start gap-2">
                  <span className={cx('line-clamp-2 font-medium wrap-anywhere', mutedIf(supplier))}>
                    {supplier.name}
                  </span>
                  <InactiveBadge supplier={supplier} />
                </span>
                <span className="line-clamp-2 text-caption text-ink-2">
                  {contactLine(supplier)}
                </span>
              </span>
              {supplier.purchasesCount > 0 && (
                <span className="shrink-0 text-caption text-ink-2">
                  {countLabel(supplier.purchasesCount, 'compra', 'compras')}
                </span>
              )}
            </Link>
          </li>
        )}
      </RowBlocks>
    </div>
  );
}

/** Lists the suppliers on the desktop layout. */
export function SupplierTable({ suppliers, pathOf }: SupplierRowsProps) {
  const { timezone } = useMe().company;
  // Relative times are computed from this shared moment, so all rows of one render are measured
  // against the same time.
  const now = useNow();
  // The count is shown even when it is zero, but the line with the latest purchase needs a date. A
  // supplier without a document gets a text in its place, so the second line below the name is
  // never blank.
  return (
    <RecordTable
      label="Fornecedores"
      rows={suppliers}
      heads={
        <>
          <th>Fornecedor</th>
          <th className="w-1/5">Contato</th>
          <th className="w-1/5">Cidade</th>
          <th className="w-36 text-right">Compras</th>
        </>
      }
    >
      {(supplier) => (
        <>
          <td>
            <span className="flex items-center gap-3">
              <Thumbnail name={supplier.name} size={38} />
              <span className="min-w-0">
                <span className="flex items-center gap-2">
                  <Link to={pathOf(supplier)} className={cx('cut font-medium', mutedIf(supplier))}>
                    {supplier.name}
                  </Link>
                  <InactiveBadge supplier={supplier} />
                </span>
                <span className="cut block text-caption text-ink-3">
                  {supplier.documentFormatted ?? 'Sem CNPJ'}
                </span>
              </span>
            </span>
          </td>
          <td className="cut text-label">{supplier.contactName ?? <None />}</td>
          <td className="cut text-label">{cityText(supplier) ?? <None />}</td>
          <td className="text-right tabular-nums">
            {formatInteger(supplier.purchasesCount)}
            {supplier.lastPurchaseAt && (
              <span className="block text-caption text-ink-3">
                {`última ${formatRelativeTime(supplier.lastPurchaseAt, now, timezone)}`}
              </span>
            )}
          </td>
        </>
      )}
    </RecordTable>
  );
}

/**
 * Used after ??, so it stands in for null and undefined but not for an empty string.
 */
const None = () => <span className="text-ink-3">Não informado</span>;

/**
 * Gives false for an active supplier, which cx leaves out of the class names.
 */
const mutedIf = ({ isActive }: Supplier) => !isActive && 'text-ink-3';

/**
 * A deleted supplier gets no badge even if it is inactive, though its name is still muted. React
 * renders nothing for false.
 */
function InactiveBadge({ supplier }: { supplier: Supplier }) {
  return !supplier.isActive && !supplier.deletedAt && <Badge>Inativo</Badge>;
}

/**
 * The fallback needs || instead of ??, because joining no parts gives an empty string, not null.
 * It appears only if the city is missing too: with no document and no contact, a known city is
 * still shown alone.
 */
const contactLine = (supplier: Supplier) =>
  joined(' · ', [supplier.documentFormatted, supplier.contactName, cityText(supplier)]) ||
  'Sem CNPJ e sem contato';
