/*
 * Shows the ten latest stock movements, each with its goods, origin, age and signed quantity. The
 * feed query goes to ReadList, which receives the loading and empty views and calls the render
 * function with the movements. MovementRow then looks up the movement's type in stockMovementKinds
 * to get the icon, the colour, the text and possibly a link to the origin.
 */
import { formatRelativeTime, type StockFeedMovement } from '@torvi/contracts';
import { Card, CardHeader, cx, EmptyState, IconTile, ListSkeleton } from '@torvi/ui';
import { Link } from 'react-router';
import { useNow } from '#core/browser/useNow.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { ReadList } from '#core/page/ReadList.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { ProductName } from '#core/stock/ProductName.tsx';
import { formatSignedQty } from '#core/stock/texts.ts';
import { stockMovementKinds } from '#features/products/shared/movements/stockMovementKinds.ts';
import { useStockFeed } from '../api/stock.ts';

export function RecentMovementsCard() {
  // Read once and passed down, so that all rows measure their age from the same moment.
  const now = useNow();
  return (
    <Card className="pb-2.5">
      <CardHeader
        title="Movimentações recentes"
        subtitle="O que entrou e saiu do estoque, de onde veio"
      />
      <ReadList
        list={useStockFeed(10)}
        what="as movimentações"
        flush
        skeleton={<ListSkeleton rows={5} label="Carregando movimentações" />}
        empty={
          <EmptyState
            compact
            title="Nada movimentado ainda"
            description="Vendas, compras recebidas e contagens aplicadas aparecem aqui."
          />
        }
      >
        {(movements) => (
          <ul className="pt-2">
            {movements.map((movement) => (
              <MovementRow key={movement.id} movement={movement} now={now} />
            ))}
          </ul>
        )}
      </ReadList>
    </Card>
  );
}

/**
 * A row can hold two separate links, one to the product's movements and one to the origin. Either
 * can be missing, and its text is then shown without a link.
 */
function MovementRow({ movement, now }: { movement: StockFeedMovement; now: number }) {
  const { productId, productName, variantId, variantName, quantity, userName } = movement;
  // Times follow the time zone of the company, not that of the device.
  const { timezone } = useMe().company;
  // `icon` is renamed with a capital letter because JSX treats a lowercase tag as an HTML element.
  const { icon: Icon, label, link, tone } = stockMovementKinds[movement.type];
  // Not every kind has a `link` function, hence the optional call. Without a result, `origin` is
  // undefined and the label stays plain text.
  const origin = link?.(movement);
  const goods = <ProductName name={productName} variant={variantName} />;
  // Shared by the link and the paragraph, so the name looks the same with and without a product
  // id.
  const nameClasses = 'touch-area block wrap-anywhere text-label font-medium';
  // The quantity is green above zero and red below. Exactly zero matches neither condition and
  // keeps the default colour.
  return (
    <li className="flex items-center gap-3 px-4 py-2 sm:px-5">
      <IconTile tone={tone} className="size-8 rounded-lg [&_svg]:size-4">
        <Icon />
      </IconTile>
      <div className="min-w-0 grow">
        {productId ? (
          <Link
            to={withQuery(paths.productMovements(productId), { variacao: variantId })}
            className={cx(nameClasses, 'hover:underline')}
          >
            {goods}
          </Link>
        ) : (
          <p className={nameClasses}>{goods}</p>
        )}
        <p className="cut -m-1 p-1 text-caption text-ink-2">
          {origin ? (
            <Link to={origin} className="touch-area hover:underline">
              {label(movement)}
            </Link>
          ) : (
            label(movement)
          )}
          {` · ${formatRelativeTime(movement.createdAt, now, timezone)}`}
          {userName && ` · ${userName}`}
        </p>
      </div>
      <span
        className={cx(
          'shrink-0 text-label font-semibold tabular-nums',
          quantity > 0 && 'text-success',
          quantity < 0 && 'text-danger',
        )}
      >
        {formatSignedQty(quantity)}
      </span>
    </li>
  );
}
