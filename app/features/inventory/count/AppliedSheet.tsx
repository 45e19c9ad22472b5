import { countLabel, formatQuantity, type InventoryApplyResult } from '@torvi/contracts';
import { Button, Notice, Sheet } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { ProductName } from '#core/stock/ProductName.tsx';
import { formatSignedQty } from '#core/stock/texts.ts';

interface AppliedSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  result: InventoryApplyResult;
}

/** Shows how an applied stock count has changed the stock. */
export function AppliedSheet({ open, onOpenChange, result }: AppliedSheetProps) {
  const { adjusted, uncounted, skipped } = result;
  const outcome =
    adjusted.length > 0
      ? `${countLabel(adjusted.length, 'ajuste lançado', 'ajustes lançados')} no estoque.`
      : 'Nenhum ajuste: tudo conferiu.';
  const rest =
    uncounted.length > 0
      ? ` ${countLabel(uncounted.length, 'item não contado ficou', 'itens não contados ficaram')} como estava.`
      : '';
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Contagem aplicada"
      footer={
        <Button asChild variant="outline">
          <Link to={paths.stockCounts}>Ver contagens</Link>
        </Button>
      }
    >
      <p>
        {outcome}
        {rest}
      </p>
      {adjusted.length > 0 && (
        <ul className="mt-3 max-h-80 divide-y divide-line overflow-y-auto rounded-xl border border-line">
          {adjusted.map((line) => (
            <li key={line.itemId} className="flex items-baseline gap-3 px-3 py-2 text-label">
              <span className="min-w-0 grow">
                <ProductName
                  name={line.productName}
                  variant={line.variantName}
                  className="text-ink-3"
                />
              </span>
              <span className="text-ink-3 tabular-nums">
                {formatQuantity(line.stockBefore)} → {formatQuantity(line.stockAfter)}
              </span>
              <span
                className={`font-semibold tabular-nums ${line.quantity < 0 ? 'text-danger' : 'text-info'}`}
              >
                {formatSignedQty(line.quantity)}
              </span>
            </li>
          ))}
        </ul>
      )}
      {skipped.length > 0 && (
        <Notice tone="warning" title="Não ajustados" className="mt-3">
          <ul>
            {skipped.map(({ itemId, productName, variantName, reason }) => (
              <li key={itemId}>
                <ProductName name={productName} variant={variantName} />: {reason}
              </li>
            ))}
          </ul>
        </Notice>
      )}
    </Sheet>
  );
}
