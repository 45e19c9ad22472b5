import { type Customer, formatDate, formatInteger, roundHalfUp } from '@torvi/contracts';
import { Stat, useIsDesktop } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { useMe } from '#core/session/AuthProvider.tsx';

/** Returns the average value of a purchase in cents, or 0 without purchases. */
const averageTicket = ({
  totalSpentCents,
  ordersCount,
}: Pick<Customer, 'totalSpentCents' | 'ordersCount'>) =>
  ordersCount === 0 ? 0 : roundHalfUp(totalSpentCents / ordersCount);

export function PurchaseFigures({ customer }: { customer: Customer }) {
  const { timezone } = useMe().company;
  const money = useMoney();
  const isDesktop = useIsDesktop();
  const { ordersCount, lastPurchaseAt, createdAt } = customer;
  const hasBought = ordersCount > 0;
  const figures = [
    {
      label: 'Total gasto',
      value: money(customer.totalSpentCents),
      hint: hasBought ? 'Em compras concluídas' : 'Ainda não comprou',
    },
    {
      label: 'Compras',
      value: formatInteger(ordersCount),
      hint: `Cliente desde ${formatDate(createdAt, timezone)}`,
    },
    {
      label: 'Ticket médio',
      value: money(averageTicket(customer)),
      hint: hasBought ? 'Por compra' : 'Sem compras ainda',
    },
    {
      label: 'Última compra',
      // Always a date, as in the list of purchases. A text like "ontem" can mean up to 48 hours ago, so it might not
      // match the date in that list.
      value: lastPurchaseAt ? formatDate(lastPurchaseAt, timezone) : 'Nenhuma',
      hint: lastPurchaseAt ? undefined : 'Quando comprar, aparece aqui',
    },
  ];
  return (
    <section
      aria-label="Resumo de compras"
      // Focusable on narrow layouts, so that the arrow keys can scroll the figures sideways.
      tabIndex={isDesktop ? undefined : 0}
      // Each cell draws its own borders, so that they fit however the cells wrap.
      className="grid auto-cols-[minmax(min-content,1fr)] grid-flow-col overflow-x-auto border-y border-line bg-surface scrollbar-none lg:grid-flow-row lg:grid-cols-[repeat(2,minmax(min-content,1fr))] lg:overflow-clip lg:rounded-2xl lg:border lg:shadow-card"
    >
      {figures.map((figure) => (
        <Stat
          key={figure.label}
          {...figure}
          className="-mt-px -ml-px border-t border-l border-line p-4 max-lg:min-w-35 lg:pl-5 [&_.text-figure-stat]:text-figure-lg"
        />
      ))}
    </section>
  );
}
