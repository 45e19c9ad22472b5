/*
 * Shows the products a coupon is limited to and opens the sheet in which they are chosen. The
 * parent owns the selected ids; the state here is only whether the sheet is open and which
 * products its searches have returned. Those products, together with the result of a names query,
 * turn ids into names, pictures and prices.
 */
import { chargedPriceCents, formatMoney, type ProductListItem } from '@torvi/contracts';
import { Button, IconButton, Thumbnail } from '@torvi/ui';
import { useState } from 'react';
import Plus from '~icons/ph/plus-bold';
import X from '~icons/ph/x';
import { useCouponProductNames } from '../../api/couponProducts.ts';
import { ProductSearchSheet } from './ProductSearchSheet.tsx';
import { toggleId } from './toggleId.ts';

interface ProductPickerProps {
  /**
   * Each id is the key of its row, so an id must not occur twice. The rows keep this order.
   */
  value: readonly string[];
  /**
   * Receives the complete new selection, not a difference, both from the remove buttons and from
   * the sheet.
   */
  onChange: (ids: string[]) => void;
}

/**
 * Makes key and value pairs for `new Map`. The default covers the time when the names query has no
 * data yet.
 */
const byId = (products: readonly ProductListItem[] = []) =>
  products.map((product) => [product.id, product] as const);

export function ProductPicker({ value, onChange }: ProductPickerProps) {
  const [isSearching, setSearching] = useState(false);
  // Later results replace earlier ones with the same id. Updates build a new map, because React
  // wouldn't notice a change inside the old one.
  const [found, setFound] = useState<ReadonlyMap<string, ProductListItem>>(new Map());
  // True while at least one selected id hasn't come up in a search: with 'a' and 'b' selected and
  // only 'a' found, the names are needed. An empty selection gives false.
  const names = useCouponProductNames(value.some((id) => !found.has(id)));
  // The last entry for an id wins, so a product from a search takes precedence over the one from
  // the names query.
  const known = new Map([...byId(names.data?.items), ...found]);

  return (
    <div className="grid grid-cols-1 justify-items-start gap-2">
      {value.length === 0 ? (
        <p className="text-ink-2 text-label">Nenhum produto escolhido ainda.</p>
      ) : (
        <ul className="max-h-80 w-full divide-y divide-line overflow-y-auto rounded-xl border border-line-strong">
          {value.map((id) => {
            const product = known.get(id);
            const missing = names.isLoadingError ? 'Não carregou' : 'Produto indisponível';
            // Used only when the product is unknown. Loading is tested first; after that, a failed
            // query and an id that the query didn't return get different texts. The row stays in
            // each case, so the id can still be removed.
            const otherwise = names.isLoading ? 'Carregando...' : missing;
            return (
              <li key={id} className="flex items-center gap-3 py-2 pr-1.5 pl-3">
                <Thumbnail
                  name={product?.name ?? '?'}
                  src={product?.thumbUrl}
                  size={40}
                  rounded="lg"
                />
                <span className="min-w-0 grow">
                  <span className="line-clamp-2">{product?.name ?? otherwise}</span>
                  {product && (
                    <span className="block text-caption text-ink-3">
                      {formatMoney(chargedPriceCents(product))}
                    </span>
                  )}
                </span>
                <IconButton
                  aria-label={`Remover ${product?.name ?? 'produto'}`}
                  onClick={() => onChange(toggleId(value, id, false))}
                >
                  <X />
                </IconButton>
              </li>
            );
          })}
        </ul>
      )}
      <Button size="sm" variant="soft" leftIcon={<Plus />} onClick={() => setSearching(true)}>
        {value.length > 0 ? 'Adicionar ou remover produtos' : 'Escolher produtos'}
      </Button>
      <ProductSearchSheet
        open={isSearching}
        onOpenChange={setSearching}
        value={value}
        onChange={onChange}
        onFound={(products) => setFound((before) => new Map([...before, ...byId(products)]))}
      />
    </div>
  );
}
