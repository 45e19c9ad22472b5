/*
 * Renders the stalled products of a stock report as a card of links to the product pages. The rows
 * go through ShortList, which cuts them and passes the visible ones back, and StalledRow formats
 * each of them. The heading and the empty state both name the report's own window of days, so they
 * match the data on screen even if another window was chosen meanwhile.
 */
import { countLabel, type StockInsightsReport } from '@torvi/contracts';
import { Card, CardHeader, cx } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { piecesText } from '#core/quantity/quantities.ts';
import { ChartEmptyState } from '../shared/ChartEmptyState.tsx';
import { MoneyText } from '../shared/MoneyText.tsx';
import { ShortList } from './ShortList.tsx';

interface StalledCardProps {
  report: StockInsightsReport;
  loading: boolean;
}

/** Lists products that are in stock but haven't sold recently. */
export function StalledCard({ report, loading }: StalledCardProps) {
  // The count for ShortList comes from `stalledTotals`, not from the length of `stalled`, which
  // can be shorter. Otherwise the note about a limited list could never appear.
  const { days, stalled, stalledTotals } = report;
  return (
    <Card
      aria-busy={loading}
      className={cx('min-w-0 transition-opacity duration-200', loading && 'opacity-60')}
    >
      <CardHeader
        title="Produtos parados"
        subtitle={`Com estoque e nenhuma venda nos últimos ${days} dias`}
        className="pt-4" // Makes this header as high as the header of the card beside it.
      />
      {stalled.length > 0 ? (
        <ShortList
          rows={stalled}
          count={stalledTotals.products}
          note="Dica: faça uma promoção ou destaque esses produtos no catálogo para liberar o dinheiro parado."
        >
          {(shown) => (
            <ul className="mt-3 divide-y divide-line border-t border-line">
              {shown.map((product) => (
                <StalledRow key={product.productId} product={product} />
              ))}
            </ul>
          )}
        </ShortList>
      ) : (
        <div className="p-4 sm:px-5">
          <ChartEmptyState
            title="Nenhum produto parado"
            description={`Tudo o que tem estoque vendeu nos últimos ${days} dias ou chegou há pouco.`}
          />
        </div>
      )}
    </Card>
  );
}

/**
 * One row stands for a whole product, with its variants joined into the name, such as "Camiseta ·
 * M, G". That is why the product id is enough as key in the list.
 */
function StalledRow({ product }: { product: StockInsightsReport['stalled'][number] }) {
  // `daysWithoutSale` is null for a product that was never sold. The code compares with null
  // explicitly, because 0 is a valid number of days and would also be falsy.
  const { productId, name, variantNames, daysWithoutSale, stock, unit, stockValueCents } = product;
  return (
    <li>
      <Link
        to={paths.product(productId)}
        className="flex items-center justify-between gap-3 px-4 py-2.5 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 sm:px-5"
      >
        <span className="min-w-0">
          <span className="line-clamp-2">
            {name}
            {variantNames.length > 0 && ` · ${variantNames.join(', ')}`}
          </span>
          <span className="block text-caption text-ink-3">
            {daysWithoutSale === null
              ? 'Nunca vendido'
              : `Última venda há ${countLabel(daysWithoutSale, 'dia', 'dias')}`}
          </span>
        </span>
        <span className="shrink-0 text-right tabular-nums">
          <b className="block font-semibold">{piecesText(stock, unit)}</b>
          <span className="text-caption text-ink-3">
            <MoneyText cents={stockValueCents} />
          </span>
        </span>
      </Link>
    </li>
  );
}
