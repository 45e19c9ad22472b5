import {
  type Customer,
  chargedPriceCents,
  formatOrderNumber,
  formatPhone,
  joined,
  type OrderListItem,
  orderStatusMeta,
  type ProductListItem,
} from '@torvi/contracts';
import { type CommandGroup, type CommandItem, Thumbnail } from '@torvi/ui';
import { useMemo } from 'react';
import { type MoneyFormatter, useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { PALETTE_KIND_ICONS } from './paletteIcons.ts';
import { type PaletteRecent, usePaletteRecents } from './usePaletteRecents.ts';
import type { Found, usePaletteSearch } from './usePaletteSearch.ts';

type Open = (recent: PaletteRecent) => void;

export function useResultGroups({
  products,
  customers,
  orders,
}: ReturnType<typeof usePaletteSearch>): CommandGroup[] {
  const money = useMoney();
  const { open } = usePaletteRecents();
  return useMemo(
    () => [
      { heading: 'Produtos', items: products ? productItems(products, money, open) : [] },
      { heading: 'Clientes', items: customers ? customerItems(customers, open) : [] },
      { heading: 'Pedidos', items: orders ? orderItems(orders, money, open) : [] },
    ],
    [products, customers, orders, money, open],
  );
}

// The searched text is always one of the keywords, because the server may have found the record by a field that isn't
// shown here. Otherwise the palette would filter the record out.

function productItems(
  { query, items }: Found<ProductListItem>,
  money: MoneyFormatter,
  open: Open,
): CommandItem[] {
  return items.map(({ id, name, thumbUrl, code, barcode, ...prices }) => ({
    id: `prod:${id}`,
    label: name,
    hint: money(chargedPriceCents(prices)),
    icon: (
      <Thumbnail name={name} src={thumbUrl} size={22} className="-mx-px max-w-none rounded-xs" />
    ),
    keywords: [query, code ?? '', barcode ?? ''],
    onSelect: () =>
      open({
        id: `product:${id}`,
        kind: 'product',
        label: name,
        hint: 'Produto',
        to: paths.product(id),
      }),
  }));
}

function customerItems({ query, items }: Found<Customer>, open: Open): CommandItem[] {
  const Icon = PALETTE_KIND_ICONS.customer;
  return items.map(({ id, name, phone, email }) => ({
    id: `cli:${id}`,
    label: name,
    hint: formatPhone(phone),
    icon: <Icon aria-hidden="true" />,
    keywords: [query, phone ?? '', email ?? ''],
    onSelect: () =>
      open({
        id: `customer:${id}`,
        kind: 'customer',
        label: name,
        hint: 'Cliente',
        to: paths.customer(id),
      }),
  }));
}

function orderItems({ query, items }: Found<OrderListItem>, money: MoneyFormatter, open: Open) {
  const Icon = PALETTE_KIND_ICONS.order;
  return items.map(({ id, number, customerName, totalCents, status }): CommandItem => {
    const label = joined(' · ', [formatOrderNumber(number), customerName]);
    return {
      id: `ped:${id}`,
      label,
      hint: `${money(totalCents)} · ${orderStatusMeta[status].short}`,
      icon: <Icon aria-hidden="true" />,
      keywords: [query, String(number)],
      onSelect: () =>
        open({ id: `order:${id}`, kind: 'order', label, hint: 'Pedido', to: paths.order(id) }),
    };
  });
}
