/*
 * Renders the purchases section of a supplier's details: a heading, a link to the purchase list
 * filtered by this supplier, and one linked row for each purchase. The rows come with the supplier
 * record, so nothing is loaded here, and they keep the order of the array. With an empty array,
 * the link is left out and a sentence takes the place of the list.
 */
import { countLabel, formatMoney, joined, type SupplierDetails } from '@torvi/contracts';
import { Link } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useToday } from '#core/session/useToday.ts';
import { PurchaseStatusBadge } from '#core/stock/statuses.tsx';
import { purchaseDay } from '#core/stock/texts.ts';

/** Lists the latest purchases from a supplier, including drafts. */
export function RecentPurchases({ id, recentPurchases }: SupplierDetails) {
  // purchaseDay gets the company's time zone from the session, so this component doesn't depend on
  // the zone of the user's device.
  const { timezone } = useMe().company;
  // Both hooks run even if there are no purchases, because React needs the same hooks in the same
  // order on each render.
  const today = useToday();
  // Purchase 12 with invoice 345 gives the parts "#12" and "NF 345". Without an invoice number,
  // the second part is a falsy value instead of text.
  return (
    <section aria-labelledby="supplier-purchases">
      <div className="flex items-baseline justify-between gap-3">
        <h3 id="supplier-purchases" className="font-semibold">
          Últimas compras
        </h3>
        {recentPurchases.length > 0 && (
          <TextLink
            to={withQuery(paths.purchases, { fornecedor: id })}
            aria-label="Ver todas as compras"
            className="text-label"
          >
            Ver todas
          </TextLink>
        )}
      </div>
      {recentPurchases.length === 0 ? (
        <p className="text-label text-ink-2">Nenhuma compra com este fornecedor ainda.</p>
      ) : (
        <ul className="-mx-5 mt-1 divide-y divide-line">
          {recentPurchases.map((purchase) => (
            <li key={purchase.id}>
              <Link
                to={paths.purchase(purchase.id)}
                className="flex items-center gap-3 px-5 py-2.5 -outline-offset-2 hover:bg-surface-2 active:bg-surface-3"
              >
                <span className="min-w-0 grow tabular-nums">
                  <span className="block font-medium wrap-anywhere">
                    {joined(' · ', [
                      `#${purchase.number}`,
                      purchase.invoiceNumber && `NF ${purchase.invoiceNumber}`,
                    ])}
                  </span>
                  <span className="block text-caption text-ink-3">
                    {joined(' · ', [
                      purchaseDay(purchase, today, timezone),
                      countLabel(purchase.itemsCount, 'item', 'itens'),
                    ])}
                  </span>
                </span>
                <span className="grid shrink-0 justify-items-end gap-1">
                  <span className="font-figures text-figure-md font-semibold tabular-nums">
                    {formatMoney(purchase.totalCents)}
                  </span>
                  <PurchaseStatusBadge status={purchase.status} />
                </span>
              </Link>
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}
