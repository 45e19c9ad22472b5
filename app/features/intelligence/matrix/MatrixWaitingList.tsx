/*
 * Lists the products that have no class yet, with the reason and the next step for each. They are
 * sorted so that those closest to a class come first, and only the first few are shown until the
 * user opens the list. Products without a cost get a link to the product page, the others a count
 * of the orders they still need.
 */
import {
  countLabel,
  formatQuantity,
  type MatrixWaitingItem,
  matrixReasonText,
  type ProductMatrix,
  titleCaseIfAllCaps,
} from '@torvi/contracts';
import { Badge, Button, buttonClasses, Card, Thumbnail } from '@torvi/ui';
import { useState } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { FactLine } from '#core/page/FactLine.tsx';
import { RowBlocks } from '#core/page/RowBlocks.tsx';

/**
 * Used both for cutting the list and for showing the button, so the button appears only if rows
 * are hidden. With 8 products there is none, with 9 there is.
 */
const fewRows = 8;

interface MatrixWaitingListProps {
  matrix: ProductMatrix;
  /**
   * Only the initial state. A later change has no effect until the component is mounted again.
   */
  startsOpen: boolean;
}

/** Lists products that were sold but have no class yet, and says what data is missing. */
export function MatrixWaitingList({ matrix, startsOpen }: MatrixWaitingListProps) {
  const { minOrders } = matrix;
  // Must stay above the early return, because React needs the same hooks in the same order on each
  // render.
  const [isOpen, setOpen] = useState(startsOpen);
  // Two orders of magnitude do not matter if only the cost is missing: a product with 1 order and
  // no cost comes before one with 4 orders. Equal numbers of orders are decided by revenue,
  // highest first. The sort works on a copy and leaves the matrix as it was.
  const waiting = byNearness(matrix.waiting);
  // Counts over the whole list, not just the visible rows, so the sentence in the header stays the
  // same when the list is opened or closed.
  const withoutCost = waiting.filter(({ reason }) => reason === 'sem_custo').length;
  // No card at all is shown when nothing is waiting.
  if (waiting.length === 0) return null;

  return (
    <Card>
      <section aria-labelledby="aguardando">
        <header className="p-4 sm:px-5">
          <h2 id="aguardando" className="font-semibold text-title">
            Aguardando dados{' '}
            <span className="font-normal text-ink-3 tabular-nums">{waiting.length}</span>
          </h2>
          <p className="max-w-184 text-ink-2 text-label [&_b]:font-semibold [&_b]:text-ink">
            Estes produtos venderam no período, mas ainda não entram na matriz. Para entrar, cada um
            precisa de <b>{minOrders} pedidos</b> e do <b>custo cadastrado</b>.
            {withoutCost > 0 &&
              ` ${countLabel(withoutCost, 'produto está', 'produtos estão')} sem custo: cadastre e eles entram no próximo cálculo.`}
          </p>
        </header>
        <RowBlocks rows={isOpen ? waiting : waiting.slice(0, fewRows)} as="ul" rowHeight={57}>
          {(product) => (
            <WaitingRow key={product.productId} product={product} minOrders={minOrders} />
          )}
        </RowBlocks>
        {waiting.length > fewRows && (
          <p className="border-line border-t px-4 py-3 sm:px-5">
            <Button variant="link" onClick={() => setOpen(!isOpen)}>
              {isOpen ? 'Mostrar menos' : `Ver todos (${waiting.length})`}
            </Button>
          </p>
        )}
      </section>
    </Card>
  );
}

interface WaitingRowProps {
  product: MatrixWaitingItem;
  minOrders: number;
}

/**
 * The reason appears in one of two places. From `sm` up it is a badge in its own column. On phones
 * the badge is hidden and the reason moves beside the missing orders, but only for rows without
 * the cost link, since that link already says what to do.
 */
function WaitingRow({ product, minOrders }: WaitingRowProps) {
  const { productId, name, imageUrl, categoryName, quantity, unit, orders, reason } = product;
  // Decides the tone of the badge and whether the last column holds a link or the missing orders.
  const isWithoutCost = reason === 'sem_custo';
  // Uses `||` and not `??`, so an empty text is replaced too and the badge never stays blank.
  const reasonText = matrixReasonText(reason, orders, minOrders) || 'Aguardando';
  // With a minimum of 5, a product with 4 orders gives 1 and the singular sentence, one with 2
  // gives 3 and the plural. At or above the minimum the result is 0, not negative, and no sentence
  // is shown.
  const missing = Math.max(0, minOrders - orders);
  return (
    <li className="grid grid-cols-[2.25rem_minmax(0,1fr)] items-center gap-x-3 gap-y-1.5 border-line border-t px-4 py-2.5 sm:grid-cols-[2.25rem_minmax(0,1fr)_auto_8.25rem] sm:px-5">
      <Thumbnail name={name} src={imageUrl} size={36} rounded="lg" />
      <div className="min-w-0">
        <p className="line-clamp-2 wrap-anywhere font-medium">{name}</p>
        <p className="text-caption text-ink-3">
          <FactLine
            facts={[
              unit === 'un'
                ? countLabel(quantity, 'peça vendida', 'peças vendidas')
                : `Vendeu ${formatQuantity(quantity, unit)}`,
              categoryName && titleCaseIfAllCaps(categoryName),
            ]}
          />
        </p>
      </div>
      <Badge tone={isWithoutCost ? 'warning' : 'neutral'} className="max-sm:hidden">
        {reasonText}
      </Badge>
      {isWithoutCost ? (
        <Link
          to={paths.product(productId)}
          aria-label={`Cadastrar custo de ${name}`}
          className={`max-sm:col-start-2 max-sm:justify-self-start ${buttonClasses({ variant: 'soft', size: 'sm' })}`}
        >
          Cadastrar custo
        </Link>
      ) : (
        <p className="flex gap-2 text-caption text-ink-3 max-sm:col-start-2 sm:justify-end">
          <span className="font-medium sm:hidden">{reasonText}</span>
          {missing > 0 && (missing === 1 ? 'Falta 1 pedido' : `Faltam ${missing} pedidos`)}
        </p>
      )}
    </li>
  );
}

/**
 * Sorts the products by how soon they can get a class: first those that only lack a cost, which the user can enter at
 * once, then the others by number of orders.
 */
const byNearness = (products: readonly MatrixWaitingItem[]) =>
  products.toSorted(
    (a, b) =>
      Number(b.reason === 'sem_custo') - Number(a.reason === 'sem_custo') ||
      b.orders - a.orders ||
      b.revenueCents - a.revenueCents,
  );
